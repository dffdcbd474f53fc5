#pragma once

#include <array>
#include <string>

namespace Velmora {

// Random numbers that depend on the seed alone: the same on every device. A seed and its negative are one.
class DeterministicRandomGenerator {
 public:
  explicit DeterministicRandomGenerator(int seed);

  // From min up to max, which never comes, unless they are equal.
  int NextInt(int min, int max);
  std::string NextGuid();

 private:
  int Next();

  std::array<int, 55> _values;
  std::size_t _first = 0;
  std::size_t _second = 31;
};

}  // namespace Velmora
