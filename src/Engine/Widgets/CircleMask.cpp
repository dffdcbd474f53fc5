#include "Engine/Widgets/CircleMask.h"

#include <numbers>

#include "Engine/Draw/Painter.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

namespace {

constexpr float FinestRow = 2;       // pixels
constexpr float OpaquePart = 0.25f;  // of the ring's width, in its middle

// The circle as rectangles of whole pixels, from the top down. Rows of the same width share one.
std::vector<Rect> BandsOf(Vec2 center, float radius, float rowHeight, const Rect& clip) {
  std::vector<Rect> bands;
  for (float y = clip.min.y; y < clip.max.y; y += rowHeight) {
    const float distance = y + rowHeight / 2 - center.y;
    const float half = std::sqrt(std::max(radius * radius - distance * distance, 0.0f));
    const Rect row =
        Intersect(clip, {{std::round(center.x - half), y}, {std::round(center.x + half), y + rowHeight}});
    if (row.IsEmpty()) continue;
    if (!bands.empty() && bands.back().min.x == row.min.x && bands.back().max.x == row.max.x) {
      bands.back().max.y = row.max.y;
    } else {
      bands.push_back(row);
    }
  }
  return bands;
}

}  // namespace

void CircleMask::Awake() { Object().SetClips(true); }

void CircleMask::SetRing(Color color, float width) {
  GetScene().Change(_ringColor, color);
  GetScene().Change(_ringWidth, width);
}

float CircleMask::Radius() const {
  const Vec2 size = Object().Size();
  return std::min(size.x, size.y) / 2;
}

void CircleMask::Cut(const Painter& painter, DrawList& list, std::size_t first) const {
  const std::vector<Quad> whole(list.quads.begin() + static_cast<std::ptrdiff_t>(first), list.quads.end());
  std::vector<Rect> extents;
  for (const Quad& quad : whole)
    extents.push_back(Intersect(quad.place.BoundsOf({{0, 0}, {1, 1}}), quad.clip));
  list.quads.resize(first);
  const float scale = painter.place.xAxis.Length();
  // Steps no higher than the ring's opaque part lie below it.
  const float rowHeight = std::max(std::floor(OpaquePart * _ringWidth * scale), FinestRow);
  const Vec2 center = painter.place.Apply(Object().LocalRect().Center());
  // Band by band, so that neighbouring quads share their clip and are drawn in one call.
  for (const Rect& band : BandsOf(center, Radius() * scale, rowHeight, painter.clip)) {
    for (std::size_t i = 0; i < whole.size(); ++i) {
      if (Intersect(extents[i], band).IsEmpty()) continue;
      list.quads.emplace_back(whole[i]).clip = Intersect(whole[i].clip, band);
    }
  }
}

// Of pieces that meet at their outer corners. They are so short that nobody sees them overlap at the inner
// ones.
void CircleMask::DrawRing(Painter& painter, DrawList& list) const {
  if (_ringWidth <= 0) return;
  constexpr int PieceCount = 360;
  const Vec2 center = Object().LocalRect().Center();
  const float core = _ringWidth / 2 * OpaquePart, rim = _ringWidth / 2;
  Color color = _ringColor, clear = _ringColor;
  color.a *= painter.alpha;
  clear.a = 0;
  const struct {
    float from, to;  // outwards from the edge
    Color inner, outer;
  } strips[] = {{-rim, -core, clear, color}, {-core, core, color, color}, {core, rim, color, clear}};

  const Sprite& white = painter.Resources().masks.RoundRect(0).sprite;
  const Vec2 texel = Vec2{static_cast<float>(white.x), static_cast<float>(white.y)} +
                     Vec2{static_cast<float>(white.width), static_cast<float>(white.height)} * 0.5f;
  constexpr float Turn = 2 * std::numbers::pi_v<float> / PieceCount;
  for (int i = 0; i < PieceCount; ++i) {
    const float angle = Turn * static_cast<float>(i);
    const Vec2 outwards{std::cos(angle), std::sin(angle)};
    for (const auto& strip : strips) {
      const Vec2 along = Vec2{-outwards.y, outwards.x} * (Turn * (Radius() + strip.to));
      const Affine place =
          painter.place * Affine{.xAxis = along,
                                 .yAxis = outwards * (strip.to - strip.from),
                                 .origin = center - along * 0.5f + outwards * (Radius() + strip.from)};
      if (Intersect(place.BoundsOf({{0, 0}, {1, 1}}), painter.clip).IsEmpty()) continue;
      list.quads.push_back({.place = place,
                            .source = {texel, texel},
                            .top = strip.inner,
                            .bottom = strip.outer,
                            .clip = painter.clip,
                            .page = white.page});
    }
  }
}

}  // namespace Engine
