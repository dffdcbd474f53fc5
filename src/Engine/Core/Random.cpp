/*
 * Draws numbers from a table of 55 integers, in which Next replaces one entry by its difference
 * from another. Two indexes walk around the table together, and Seed sets both along with all the
 * entries. NextInt and NextGuid advance the same state, so the order of calls decides what each
 * one gets.
 */
#include "Engine/Core/Random.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <random>
#include <stdexcept>

#include "Engine/Core/Guid.h"

namespace Engine {

namespace {

// Knuth's subtractive method as Numerical Recipes has it (ran3).
constexpr int Big = 2147483647;
constexpr std::int64_t SeedBase = 161803398;

int Subtract(int a, int b) { return a < b ? a - b + Big : a - b; }

}  // namespace

Random::Random() { Seed(static_cast<int>(std::random_device()())); }

void Random::Seed(int seed) {
  _first = 0;
  _second = 31;
  // Worked out in 64 bits, since the smallest int has no positive counterpart. Seeds 5 and -5 both
  // give 161803393.
  int value = static_cast<int>(std::abs(SeedBase - std::abs(std::int64_t{seed})) % Big);
  int next = 1;
  _values[54] = value;
  for (int i = 1; i < 55; ++i) {
    // 21 and 55 have no common factor, so the places 20, 41, 7 and so on cover each of the first
    // 54 once.
    int& place = _values[21 * i % 55 - 1];
    place = next;
    next = Subtract(value, next);
    value = place;
  }
  // Four rounds of what Next does, to mix the table. They end where they began, so the indexes can
  // stay at 0 and 31.
  for (int i = 0; i < 4 * 55; ++i) _values[i % 55] = Subtract(_values[i % 55], _values[(i + 31) % 55]);
}

int Random::NextInt(int first, int end) {
  if (first > end) throw std::out_of_range("A range of random numbers ends before it begins.");
  const double sample = double(Next()) / Big;
  // Next stays below Big, so the sample is less than 1 and `end` isn't returned. The width needs
  // 64 bits, as it can exceed an int.
  return static_cast<int>(first + static_cast<std::int64_t>(sample * (std::int64_t{end} - first)));
}

std::string Random::NextGuid() {
  std::array<std::uint8_t, 16> bytes;
  std::ranges::generate(bytes, [this] { return static_cast<std::uint8_t>(Next()); });
  return GuidText(bytes);
}

int Random::Next() {
  int& value = _values[_first];
  value = Subtract(value, _values[_second]);
  _first = (_first + 1) % _values.size();
  _second = (_second + 1) % _values.size();
  return value;
}

}  // namespace Engine
