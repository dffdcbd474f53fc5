/*
 * Produces a repeatable sequence from 55 numbers that the seed fills. NextInt and NextGuid draw
 * from the same sequence, so a changed order of calls changes their results.
 */
#include "Modules/Tools/DeterministicRandomGenerator.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <stdexcept>

#include "Engine/Core/Guid.h"

namespace Velmora {

namespace {

// Knuth's subtractive method as Numerical Recipes has it (ran3).
constexpr int Big = 2147483647;
constexpr std::int64_t SeedBase = 161803398;

// Wraps a negative difference back into the range 0 to Big - 1: 3 - 5 gives 2147483645.
int Subtract(int a, int b) { return a < b ? a - b + Big : a - b; }

}  // namespace

DeterministicRandomGenerator::DeterministicRandomGenerator(int seed) {
  int value = static_cast<int>(std::abs(SeedBase - std::abs(std::int64_t{seed})) % Big);
  int next = 1;
  _values[54] = value;
  for (int i = 1; i < 55; ++i) {
    // 21 and 55 share no factor, so the places 0 to 53 are filled once each: 20, 41, 7 and so on.
    int& place = _values[21 * i % 55 - 1];
    place = next;
    next = Subtract(value, next);
    value = place;
  }
  for (int i = 0; i < 4 * 55; ++i) _values[i % 55] = Subtract(_values[i % 55], _values[(i + 31) % 55]);
}

int DeterministicRandomGenerator::NextInt(int min, int max) {
  if (min > max) throw std::out_of_range("The smallest number must not be above the largest.");
  const double sample = double(Next()) / Big;
  // The width may not fit in an int. The sample stays below 1, which keeps max out: from 10 to 13,
  // 0.5 gives 10 + 1 = 11.
  return static_cast<int>(min + static_cast<std::int64_t>(sample * (std::int64_t{max} - min)));
}

std::string DeterministicRandomGenerator::NextGuid() {
  std::array<std::uint8_t, 16> bytes;
  std::ranges::generate(bytes, [this] { return static_cast<std::uint8_t>(Next()); });
  return Engine::GuidText(bytes);
}

int DeterministicRandomGenerator::Next() {
  int& value = _values[_first];
  value = Subtract(value, _values[_second]);
  _first = (_first + 1) % _values.size();
  _second = (_second + 1) % _values.size();
  return value;
}

}  // namespace Velmora
