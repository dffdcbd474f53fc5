#pragma once

#include <cstdint>
#include <span>
#include <utility>

// Chance that falls alike on every machine, which the standard library does not promise.
class Random {
 public:
  explicit Random(std::uint64_t seed) : _state(seed) {}

  // From 0 to count - 1.
  int Next(int count) {
    _state += 0x9e3779b97f4a7c15;
    std::uint64_t bits = (_state ^ (_state >> 30)) * 0xbf58476d1ce4e5b9;
    bits = (bits ^ (bits >> 27)) * 0x94d049bb133111eb;
    return static_cast<int>((bits >> 33) * static_cast<std::uint64_t>(count) >> 31);
  }

  template <class T>
  void Shuffle(std::span<T> things) {
    for (std::size_t left = things.size(); left > 1; --left)
      std::swap(things[left - 1], things[Next(static_cast<int>(left))]);
  }

 private:
  std::uint64_t _state;
};
