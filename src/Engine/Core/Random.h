#pragma once

#include <random>

namespace Engine {

// All chance in the game; tests seed it.
class Random {
 public:
  // From `first` up to `end`, which never comes.
  int Next(int first, int end) { return std::uniform_int_distribution(first, end - 1)(_engine); }

  void Seed(std::uint32_t seed) { _engine.seed(seed); }

 private:
  std::mt19937 _engine{std::random_device()()};
};

}  // namespace Engine
