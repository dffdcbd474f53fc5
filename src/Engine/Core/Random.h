#pragma once

#include <array>
#include <string>

namespace Engine {

// The game's random number generator.
class Random {
 public:
  Random();

  // A seed gives the same sequence on every device. Its sign is ignored.
  void Seed(int seed);

  // A number in [first, end); `first` when the range is empty.
  int NextInt(int first, int end);
  std::string NextGuid();

 private:
  int Next();

  std::array<int, 55> _values;
  std::size_t _first;
  std::size_t _second;
};

}  // namespace Engine
