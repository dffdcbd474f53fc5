/*
 * Places and sizes objects by their content, their siblings' sizes or the screen. The containers
 * measure their active children in `PreferredSize`, and `Arrange` uses that measure to find the
 * free room and then walks the same children in order. The others adjust their own object: one
 * takes its preferred size up to a limit, and three follow the scene's safe area.
 */
#include "Engine/Widgets/Layout.h"

#include <algorithm>

#include "Engine/Scene/Scene.h"

namespace Engine {

namespace {

std::vector<SceneObject*> ActiveChildren(const SceneObject& object) {
  std::vector<SceneObject*> active;
  for (const auto& child : object.Children()) {
    if (child->IsActive()) active.push_back(child.get());
  }
  return active;
}

Vec2 Sum(const Padding& padding) { return {padding.left + padding.right, padding.top + padding.bottom}; }

// Puts the child's rectangle with its upper left corner at a point of the parent's.
void PutAt(SceneObject& child, Vec2 corner) {
  Placement place = child.Place();
  const Vec2 size = child.Size();
  // With both anchors in the parent's upper left corner, the position is counted from there to the
  // child's pivot. A child 100 wide with its pivot at 0.5 and its corner at 20 gets the position
  // 70.
  place.anchorMin = place.anchorMax = {0, 0};
  place.size = size;
  place.position = corner + size * place.pivot;
  child.SetPlace(place);
}

}  // namespace

std::optional<Vec2> Stack::PreferredSize() {
  const std::vector<SceneObject*> children = ActiveChildren(Object());
  Vec2 size;
  for (const SceneObject* child : children) {
    const Vec2 own = child->Size();
    size = direction == Direction::Row ? Vec2{size.x + own.x, std::max(size.y, own.y)}
                                       : Vec2{std::max(size.x, own.x), size.y + own.y};
  }
  // Gaps lie only between children: three have two. Without the check, an empty stack would
  // subtract one from an unsigned zero.
  const float gaps = children.empty() ? 0 : spacing * static_cast<float>(children.size() - 1);
  return size + (direction == Direction::Row ? Vec2{gaps, 0} : Vec2{0, gaps}) + Sum(padding);
}

void Stack::Arrange() {
  const Vec2 room = Object().Size() - Sum(padding);
  const Vec2 content = *PreferredSize() - Sum(padding);
  // Only the free room is shared out by `align`. With 500 of room, 300 of content and 0.5, the row
  // begins 100 after the padding. Content larger than the room makes this negative and sticks out
  // on both sides when centred.
  Vec2 pen = Vec2{padding.left, padding.top} + (room - content) * align;
  for (SceneObject* child : ActiveChildren(Object())) {
    const Vec2 size = child->Size();
    if (direction == Direction::Row) {
      PutAt(*child, {pen.x, padding.top + (room.y - size.y) * align.y});
      pen.x += size.x + spacing;
    } else {
      PutAt(*child, {padding.left + (room.x - size.x) * align.x, pen.y});
      pen.y += size.y + spacing;
    }
  }
}

std::optional<Vec2> Grid::PreferredSize() {
  const auto count = static_cast<int>(ActiveChildren(Object()).size());
  // Rounds up, so that a last row that isn't full counts: 7 children in 3 columns give (7 + 2) / 3
  // = 3 rows. `columns` must be at least 1.
  const int rows = (count + columns - 1) / columns;
  const Vec2 cells{static_cast<float>(std::min(count, columns)), static_cast<float>(rows)};
  // An empty grid has no cells, and would otherwise get a negative gap.
  const Vec2 gaps{std::max(cells.x - 1, 0.0f), std::max(cells.y - 1, 0.0f)};
  return cells * cell + gaps * spacing + Sum(padding);
}

void Grid::Arrange() {
  const Vec2 start = Vec2{padding.left, padding.top} + (Object().Size() - *PreferredSize()) * align;
  int index = 0;
  for (SceneObject* child : ActiveChildren(Object())) {
    const int row = index / columns;
    const Vec2 place{static_cast<float>(index % columns), static_cast<float>(row)};
    // The size comes before the position, because `PutAt` reads it to allow for the pivot.
    child->SetSize(cell);
    PutAt(*child, start + place * (cell + spacing));
    ++index;
  }
}

void MaxSizeContentFitter::Arrange() {
  const auto fitted = [](FitMode mode, float preferred, float now, float most) {
    // An unconstrained side keeps its size even above the limit; both other modes take the
    // preferred size.
    if (mode == FitMode::Unconstrained) return now;
    return most > 0 ? std::min(preferred, most) : preferred;
  };
  // The width first: the height of a wrapped text depends on it.
  Vec2 size = Object().Place().size;
  size.x = fitted(HorizontalFit, Object().PreferredSize().x, size.x, MaxWidth);
  Object().SetSize(size);
  size.y = fitted(VerticalFit, Object().PreferredSize().y, size.y, MaxHeight);
  Object().SetSize(size);
}

void ScreenHeightFollower::Arrange() {
  // Beside a banner there may be less room than on the shortest screen; the movement then continues.
  const Rect& safe = GetScene().SafeArea();
  const float height = std::min(safe.max.y - safe.min.y, TallScreen);
  // A height of 2130 is halfway between 1920 and 2340 and gives the middle of the two positions.
  // Anything taller stays at `_onTall`.
  Object().SetPosition(Mix(_onShortest, _onTall, (height - ShortestScreen) / (TallScreen - ShortestScreen)));
}

void CompactPlacement::Awake() {
  // Stored before the first `Apply`, which may overwrite both; they are what a later resize
  // returns to.
  _regularPosition = Object().Place().position;
  _regularSize = Object().Place().size;
  _resized = GetScene().Resized().Subscribe([this] { Apply(); });
  Apply();
}

void CompactPlacement::Apply() {
  const Rect& safe = GetScene().SafeArea();
  const bool isCompact = safe.max.y - safe.min.y < RegularHeight;
  Object().SetPosition(isCompact ? _position : _regularPosition);
  // Without a compact size, the object's size is never touched here.
  if (_size) Object().SetSize(isCompact ? *_size : _regularSize);
}

void SafeArea::Awake() { Arrange(); }

void SafeArea::Arrange() {
  const Rect& safe = GetScene().SafeArea();
  Placement place = Object().Place();
  // The parent begins at the canvas's origin, but may already end where the safe area does.
  const Vec2 room = Object().Parent()->Size();
  // Anchors are parts of the parent's size: a safe area that begins at 100 in a parent 2000 high
  // gives 0.05. Edges that aren't chosen below keep the anchors they had.
  const Vec2 min = safe.min / room, max = safe.max / room;
  if (_top) {
    place.anchorMin.y = min.y;
    place.anchorMax.x = max.x;
  }
  if (_bottom) {
    place.anchorMin.x = min.x;
    place.anchorMax.y = max.y;
  }
  Object().SetPlace(place);
}

}  // namespace Engine
