/*
 * Compares floats with a fixed tolerance, which gives way to a relative one above a magnitude of
 * 1000.
 */
#pragma once

#include <algorithm>
#include <cmath>

namespace Velmora {

inline constexpr float AbsEpsilon = 0.001f;
inline constexpr float RelEpsilon = 0.000001f;

inline bool ApproximatelyEquals(float a, float b) {
  return std::abs(a - b) <= std::max(AbsEpsilon, std::max(std::abs(a), std::abs(b)) * RelEpsilon);
}

}  // namespace Velmora
