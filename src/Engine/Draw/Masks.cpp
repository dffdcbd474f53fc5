/*
 * Draws white shapes into bitmaps, puts them in the atlas and shares them between callers. Each
 * public method builds a key from rounded measures, led by a number for the kind of shape, and
 * hands Get a function that renders the shape only when the key is missing. Rendering takes the
 * signed distance from each pixel's centre to the outline and turns it into alpha. Except for
 * arcs, the margins leave a single column of texels between them, which can be stretched.
 */
#include "Engine/Draw/Masks.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace Engine {

namespace {

// How much of the pixel around a point lies inside, by the distance to the outline (negative inside).
float Coverage(float distance) { return std::clamp(0.5f - distance, 0.0f, 1.0f); }

// A border is the shape minus the same shape shrunk by the border's width. With a border of 2, a
// distance of -1 gives 1 - 0 = 1, and one of -3 gives 1 - 1 = 0.
float Coverage(float distance, float border) {
  return border > 0 ? Coverage(distance) - Coverage(distance + border) : Coverage(distance);
}

template <class AlphaAt>
Bitmap Render(int width, int height, AlphaAt alphaAt) {
  Bitmap bitmap(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const float alpha = alphaAt(Vec2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f});
      // The factor copies alpha into all four bytes, which is premultiplied white: 0.5 becomes 128
      // and then 0x80808080.
      bitmap.Row(y)[x] = static_cast<std::uint32_t>(alpha * 255 + 0.5f) * 0x01010101u;
    }
  }
  return bitmap;
}

// For a square that is the same in all four corners, at a quarter of the cost.
template <class AlphaAt>
Bitmap RenderSymmetric(int size, AlphaAt alphaAt) {
  // An odd size has a middle that both halves share: for 5, half is 3, and the mirrored copy
  // writes column 2 again with the same value.
  const int half = (size + 1) / 2;
  const Bitmap corner = Render(half, half, alphaAt);
  Bitmap bitmap(size, size);
  for (int y = 0; y < size; ++y) {
    const std::uint32_t* row = corner.Row(std::min(y, size - 1 - y));
    std::copy_n(row, half, bitmap.Row(y));
    std::reverse_copy(row, row + half, bitmap.Row(y) + size - half);
  }
  return bitmap;
}

// `beyond` is measured from the centre of the nearest corner's arc. In a 10 by 10 rectangle with
// radius 2, the middle of the right side has (2, -3), thus 2 + 0 - 2 = 0, and the centre has (-3,
// -3), thus 0 - 3 - 2 = -5.
float DistanceToRoundRect(Vec2 point, const Rect& rect, float radius) {
  const Vec2 fromCenter = point - rect.Center();
  const Vec2 half = rect.Size() * 0.5f;
  const Vec2 beyond{std::abs(fromCenter.x) - half.x + radius, std::abs(fromCenter.y) - half.y + radius};
  const Vec2 outside{std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f)};
  return outside.Length() + std::min(std::max(beyond.x, beyond.y), 0.0f) - radius;
}

// The nearest edge gives the amount, and the sign comes from counting the edges that a ray to the
// right crosses: an odd number means inside. Neighbouring corners must differ, since the edge's
// squared length is a divisor.
float DistanceToPolygon(Vec2 point, const std::vector<Vec2>& corners) {
  float nearest = 1e9f;
  bool isInside = false;
  for (std::size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
    const Vec2 from = corners[j], edge = corners[i] - from, offset = point - from;
    const float length = edge.x * edge.x + edge.y * edge.y;
    const float along = std::clamp((offset.x * edge.x + offset.y * edge.y) / length, 0.0f, 1.0f);
    nearest = std::min(nearest, (offset - edge * along).Length());
    if ((corners[i].y > point.y) != (from.y > point.y) &&
        point.x < edge.x * (point.y - from.y) / edge.y + from.x) {
      isInside = !isInside;
    }
  }
  return isInside ? -nearest : nearest;
}

// The pixel's coverage by a sector that starts at the top and runs clockwise.
float Swept(Vec2 fromCenter, float part) {
  // At 0.25 the hand points right, and the sector is what lies both above it and right of the
  // centre. Past half a turn the two half planes are joined instead: 0.75 covers all but the upper
  // left quarter.
  const float angle = part * 2 * std::numbers::pi_v<float>;
  const Vec2 hand{std::sin(angle), -std::cos(angle)};
  const float behindHand = Coverage(fromCenter.y * hand.x - fromCenter.x * hand.y);
  const float afterTop = Coverage(-fromCenter.x);
  return part < 0.5f ? std::min(behindHand, afterTop) : std::max(behindHand, afterTop);
}

// The integral of a bell curve up to the given distance from its centre.
float Softened(float distance, float sigma) {
  return 0.5f * (1 + std::erf(distance / (sigma * std::numbers::sqrt2_v<float>)));
}

}  // namespace

// Sprites belong to one generation of the atlas, so a new one empties the map. A returned
// reference holds until then.
const Mask& Masks::Get(Key key, const std::function<Mask()>& make) {
  if (std::exchange(_generation, _atlas.Generation()) != _atlas.Generation()) _masks.clear();
  const auto found = _masks.find(key);
  return found != _masks.end() ? found->second : _masks.emplace(std::move(key), make()).first->second;
}

const Mask& Masks::RoundRect(float radius, float border) {
  radius = std::round(radius);
  border = std::round(border);
  return Get({0, static_cast<int>(radius), static_cast<int>(border)}, [&] {
    // A radius of 4 without a border gives a corner of 5, a size of 13 and margins of 6, which
    // leaves one texel in the middle.
    const float corner = std::max(radius, border) + 1;
    const int size = static_cast<int>(2 * corner) + 3;
    const Rect shape = Rect{{0, 0}, {static_cast<float>(size), static_cast<float>(size)}}.Grown(-1);
    const Bitmap bitmap = RenderSymmetric(
        size, [&](Vec2 point) { return Coverage(DistanceToRoundRect(point, shape, radius), border); });
    return Mask{_atlas.Add(bitmap), 1, {corner + 1, corner + 1}};
  });
}

const Mask& Masks::Arc(Vec2 size, float radius, float border, float part) {
  // A hundred steps a turn keep the atlas small and look even.
  const int percent = static_cast<int>(std::lround(part * 100));
  Key key{3, percent};
  for (const float measure : {size.x, size.y, radius, border})
    key.push_back(static_cast<int>(std::lround(measure)));
  return Get(std::move(key), [&] {
    const Rect shape = Rect{{0, 0}, size}.Moved({1, 1});
    const Bitmap bitmap = Render(static_cast<int>(size.x) + 2, static_cast<int>(size.y) + 2, [&](Vec2 point) {
      return Coverage(DistanceToRoundRect(point, shape, radius), border) *
             Swept(point - shape.Center(), static_cast<float>(percent) / 100);
    });
    return Mask{_atlas.Add(bitmap), 1, size * 0.5f + Vec2{1, 1}};
  });
}

const Mask& Masks::Shadow(float radius, float blur) {
  radius = std::round(radius);
  blur = std::max(std::round(blur), 1.0f);
  return Get({1, static_cast<int>(radius), static_cast<int>(blur)}, [&] {
    // The blur of a rectangle is the product of two blurred edges; moving the edges inwards stands for the
    // corners.
    const float sigma = blur / 2, reach = std::ceil(blur * 1.5f);
    // The reach is at least three sigmas, where Softened is down to about 0.001, so the shadow
    // fades out before the mask ends.
    const float corner = std::ceil(radius + reach);
    const int size = static_cast<int>(2 * (corner + reach)) + 1;
    const Rect shape = Rect{{0, 0}, {static_cast<float>(size), static_cast<float>(size)}}.Grown(-reach);
    const Bitmap bitmap = RenderSymmetric(size, [&](Vec2 point) {
      return Softened(-DistanceToRoundRect(point, shape, std::max(radius, sigma * 2)), sigma);
    });
    return Mask{_atlas.Add(bitmap), reach, {corner + reach, corner + reach}};
  });
}

const Mask& Masks::Banner(float height, float leftNotch, float rightNotch, float border) {
  height = std::round(height);
  Key key{2, static_cast<int>(height)};
  for (const float part : {leftNotch, rightNotch, border}) key.push_back(static_cast<int>(std::lround(part)));
  return Get(std::move(key), [&] {
    // Notches of 6 and 0 with a border of 2 give a cap of 12 and a bitmap 27 wide, in which
    // margins of 13 leave one column.
    const float cap = std::ceil(std::max({leftNotch, rightNotch, 0.0f}) + 2 * border) + 2;
    const float width = 2 * cap + 1;
    const Vec2 outset{1, 1};
    std::vector<Vec2> corners{{0, 0},          {width, 0},  {width - rightNotch, height / 2},
                              {width, height}, {0, height}, {leftNotch, height / 2}};
    for (Vec2& corner : corners) corner = corner + outset;
    const Bitmap bitmap = Render(static_cast<int>(width) + 2, static_cast<int>(height) + 2, [&](Vec2 point) {
      return Coverage(DistanceToPolygon(point, corners), border);
    });
    return Mask{_atlas.Add(bitmap), 1, {cap + 1, height / 2 + 1}};
  });
}

}  // namespace Engine
