/*
 * Builds the dots once and afterwards only restyles them, so a page change slides a window of
 * pages over fixed objects.
 */
#include "Features/Common/Widgets/PageDots.h"

#include "Engine/Widgets/Plate.h"

namespace Tilvane {

namespace {
constexpr float DotSize = 24;
constexpr float SmallDotScale = 0.55f;
}  // namespace

PageDots::PageDots(Engine::SceneObject& row, int pageCount, const Colors& colors)
    : _row(row), _pageCount(pageCount), _colors(colors) {
  for (int i = 0; i < std::min(pageCount, MostDots); ++i) {
    Engine::SceneObject& dot = row.AddChild("dot");
    dot.SetSize({DotSize, DotSize});
    dot.Add<Engine::Plate>().SetLook({.radius = DotSize / 2});
  }
}

void PageDots::SetPage(int page) {
  const int count = std::min(_pageCount, MostDots);
  // The window centres on the page and stops at both ends: of 20 pages, page 10 gets the dots for
  // 6 to 14, and page 19 those for 11 to 19.
  const int first = std::clamp(page - count / 2, 0, _pageCount - count), last = first + count - 1;
  int shown = first;
  for (const auto& dot : _row.Children()) {
    const bool hasMoreBeyond = (shown == first && first > 0) || (shown == last && last < _pageCount - 1);
    dot->SetScale(hasMoreBeyond ? SmallDotScale : 1);
    dot->Find<Engine::Plate>()->SetColor(shown == page ? _colors.current : _colors.other);
    ++shown;
  }
}

}  // namespace Tilvane
