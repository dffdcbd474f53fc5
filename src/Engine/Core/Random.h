#pragma once

#include <array>
#include <string>

namespace Engine {

// All chance in the game.
class Random {
 public:
  Random();

  // From here on the numbers depend on the seed alone, on every device. A seed and its negative are the same.
  void Seed(int seed);

  // From `first` up to `end`, which never comes unless they are equal.
  int Next(int first, int end);
  std::string NextGuid();

 private:
  int Next();

  std::array<int, 55> _values;
  std::size_t _first;
  std::size_t _second;
};

}  // namespace Engine
