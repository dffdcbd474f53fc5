#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

namespace Engine {

// The sum, clamped to the range of int.
constexpr int AddSaturated(int a, int b) {
  return static_cast<int>(std::clamp<std::int64_t>(std::int64_t{a} + b, std::numeric_limits<int>::min(),
                                                   std::numeric_limits<int>::max()));
}

// For counters read from a file, which may hold any value.
constexpr void Increase(int& count, int by = 1) { count = AddSaturated(count, by); }

}  // namespace Engine
