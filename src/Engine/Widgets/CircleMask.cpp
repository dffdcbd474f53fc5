#include "Engine/Widgets/CircleMask.h"

#include "Engine/Scene/SceneObject.h"

namespace Engine {

namespace {

// The circle as rectangles of whole pixels, from the top down. Rows of the same width share one.
std::vector<Rect> BandsOf(Vec2 center, float radius, const Rect& clip) {
  constexpr float RowHeight = 2;
  std::vector<Rect> bands;
  for (float y = clip.min.y; y < clip.max.y; y += RowHeight) {
    const float distance = y + RowHeight / 2 - center.y;
    const float half = std::sqrt(std::max(radius * radius - distance * distance, 0.0f));
    const Rect row =
        Intersect(clip, {{std::round(center.x - half), y}, {std::round(center.x + half), y + RowHeight}});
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

void CircleMask::Cut(DrawList& list, std::size_t first, const Rect& bounds, const Rect& clip) {
  const std::vector<Quad> whole(list.quads.begin() + static_cast<std::ptrdiff_t>(first), list.quads.end());
  std::vector<Rect> extents;
  for (const Quad& quad : whole)
    extents.push_back(Intersect(quad.place.BoundsOf({{0, 0}, {1, 1}}), quad.clip));
  list.quads.resize(first);
  // Band by band, so that neighbouring quads share their clip and are drawn in one call.
  for (const Rect& band : BandsOf(bounds.Center(), std::min(bounds.Size().x, bounds.Size().y) / 2, clip)) {
    for (std::size_t i = 0; i < whole.size(); ++i) {
      if (Intersect(extents[i], band).IsEmpty()) continue;
      list.quads.emplace_back(whole[i]).clip = Intersect(whole[i].clip, band);
    }
  }
}

}  // namespace Engine
