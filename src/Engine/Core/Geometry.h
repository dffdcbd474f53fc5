/*
 * Plane geometry and colours as small values, whose operations return new values and leave their
 * operands alone. Rect and Affine are built on the component-wise operators of Vec2. A rectangle
 * includes its min edges but not its max edges. A transform stores where the two axes and the
 * origin end up, so applying or combining transforms comes down to weighted sums of these vectors.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Engine {

// Canvas units, x to the right, y down.
struct Vec2 {
  float x = 0, y = 0;

  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vec2 operator*(Vec2 a, float factor) { return {a.x * factor, a.y * factor}; }
  friend Vec2 operator/(Vec2 a, Vec2 b) { return {a.x / b.x, a.y / b.y}; }
  friend bool operator==(Vec2, Vec2) = default;
  float Length() const { return std::hypot(x, y); }
};

inline Vec2 Min(Vec2 a, Vec2 b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }
inline Vec2 Max(Vec2 a, Vec2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }

struct Rect {
  Vec2 min, max;

  Vec2 Size() const { return max - min; }
  Vec2 Center() const { return (min + max) * 0.5f; }
  // A rectangle whose max lies before its min is empty too, and Intersect relies on that.
  bool IsEmpty() const { return max.x <= min.x || max.y <= min.y; }
  bool Contains(Vec2 point) const {
    // Of two rectangles that share an edge, only one contains a point on it.
    return point.x >= min.x && point.y >= min.y && point.x < max.x && point.y < max.y;
  }
  Rect Grown(float by) const { return {min - Vec2{by, by}, max + Vec2{by, by}}; }
  Rect Moved(Vec2 by) const { return {min + by, max + by}; }
  // Without an overlap the result is inside out, which IsEmpty reports: x from 0 to 2 and x from 5
  // to 8 give min 5 and max 2.
  friend Rect Intersect(const Rect& a, const Rect& b) { return {Max(a.min, b.min), Min(a.max, b.max)}; }
  friend Rect Union(const Rect& a, const Rect& b) {
    // An empty rectangle still has a position, which would otherwise stretch the result.
    if (a.IsEmpty()) return b;
    if (b.IsEmpty()) return a;
    return {Min(a.min, b.min), Max(a.max, b.max)};
  }
  friend bool operator==(const Rect&, const Rect&) = default;
};

// A 2D affine transform: origin + x * xAxis + y * yAxis.
struct Affine {
  Vec2 xAxis{1, 0}, yAxis{0, 1}, origin;

  Vec2 Apply(Vec2 point) const { return origin + ApplyToVector(point); }
  Vec2 ApplyToVector(Vec2 vector) const { return xAxis * vector.x + yAxis * vector.y; }
  // True for scaling, mirroring and moving, false for a quarter turn. The comparison is exact, so
  // a tiny rounding error in a rotation counts as rotated.
  bool IsUpright() const { return xAxis.y == 0 && yAxis.x == 0; }
  // The axis-aligned bounding box of the transformed rectangle.
  Rect BoundsOf(const Rect& rect) const {
    // Each side adds its negative components to the minimum and its positive ones to the maximum.
    // A quarter turn with xAxis (0, 1) and yAxis (-1, 0) takes a 4 by 2 rectangle at the origin to
    // along (0, 4) and across (-2, 0), so the bounds run from (-2, 0) to (0, 4).
    const Vec2 corner = Apply(rect.min), size = rect.Size(), along = xAxis * size.x, across = yAxis * size.y;
    return {corner + Min(along, {}) + Min(across, {}), corner + Max(along, {}) + Max(across, {})};
  }
  Affine Inverted() const {
    const float area = xAxis.x * yAxis.y - xAxis.y * yAxis.x;
    // Parallel or zero axes flatten the plane and can't be undone. The result then maps every
    // point to (0, 0), without a division by zero.
    if (area == 0) return {{0, 0}, {0, 0}, {0, 0}};
    Affine inverse{{yAxis.y / area, -xAxis.y / area}, {-yAxis.x / area, xAxis.x / area}, {}};
    // Needs the inverted axes, so it comes after them. With a scale of 2 and the origin at x = 6,
    // the inverse scales by 0.5 and has its origin at -3, which takes 6 back to 0.
    inverse.origin = inverse.ApplyToVector(origin) * -1;
    return inverse;
  }
  friend Affine operator*(const Affine& outer, const Affine& inner) {
    // `inner` is applied first. Its axes are directions and must not pick up the outer origin, but
    // its origin is a point and must.
    return {outer.ApplyToVector(inner.xAxis), outer.ApplyToVector(inner.yAxis), outer.Apply(inner.origin)};
  }
  friend bool operator==(const Affine&, const Affine&) = default;
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  static Color Hex(std::uint32_t rgb, float alpha = 1) {
    // 0xFF8000 gives red 1, green 128 / 255 and blue 0. Bits above the lowest 24 are ignored.
    return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
            static_cast<float>(rgb & 255) / 255, alpha};
  }
  friend Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
  friend bool operator==(Color, Color) = default;
};

template <class T>
T Mix(const T& from, const T& to, float amount) {
  // The amount isn't clamped: from 10 to 20, an amount of 1.5 gives 25.
  return from + (to - from) * amount;
}
// Color has no sum or difference for the template to use, so each channel is mixed by itself.
// Calls with colours prefer this overload.
inline Color Mix(const Color& from, const Color& to, float amount) {
  return {Mix(from.r, to.r, amount), Mix(from.g, to.g, amount), Mix(from.b, to.b, amount),
          Mix(from.a, to.a, amount)};
}

}  // namespace Engine
