/*
 * Works with two notions of place: _current, the page that it rests on or heads for, and the
 * nearest page, which is computed from the scroll position. Swipes, arrows and ShowPage change the
 * first through SetCurrent, while movement of the scroll decides by the second which pages are
 * visible and what the dots show. Pages are created lazily in Page, which calls the fill callback.
 * Awake and ReadTemplate must come before Init, since Init uses the scroll, the page step and the
 * dot colours that they set.
 */
#include "Features/Common/Widgets/PagedScroll.h"

#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"

namespace Tilvane {

namespace {
constexpr float DragThreshold = 0.001f;  // of the whole way from the first page to the last
constexpr int KeptNeighbours = 2;
}  // namespace

void PagedScroll::ReadTemplate(const Engine::Attributes& attributes) {
  _pageStep = attributes.Number("pageStep", _pageStep);
  _swipesToNearest = attributes.Choice("swipe", {"one-page", "nearest"}) == "nearest";
  _dropsFarPages = attributes.Choice("farPages", {"keep", "drop"}) == "drop";
  _dotColors.current = attributes.OneColor("currentDotColor").value_or(_dotColors.current);
  _dotColors.other = attributes.OneColor("dotColor").value_or(_dotColors.other);
}

void PagedScroll::Awake() {
  _scroll = &Object().Get<Engine::Scroll>("pages");
  // EndSwipe has to run first, because it may change _current, whose position is then returned as
  // the place to rest.
  _scroll->restAt = [this](float) {
    EndSwipe();
    return PositionOf(_current);
  };
  _connections.push_back(_scroll->DragStarted.Subscribe([this] { _swipeStart = _scroll->Position(); }));
  _connections.push_back(_scroll->Moved.Subscribe([this](float) { ShowSurroundings(); }));
  ConnectArrow("previousPage", -1);
  ConnectArrow("nextPage", 1);
}

void PagedScroll::ConnectArrow(std::string_view name, int offset) {
  if (!Object().FindBelow(name)) return;
  _connections.push_back(Object().Get<Engine::Button>(name).Clicked.Subscribe(
      [this, offset] { Object().Work().Start(TurnBy(offset)); }));
}

void PagedScroll::Init(int pageCount, FillPage fill, int firstShown) {
  _fill = std::move(fill);
  _pages.resize(static_cast<std::size_t>(pageCount));
  // The length is what the content has beyond the width of the view: five pages with a step of
  // 1080 give 4320, the way from the first page to the last.
  const float length = _pageStep * static_cast<float>(std::max(pageCount - 1, 0));
  _scroll->Object().Children().at(0)->SetPlace(
      {.anchorMin = {0, 0}, .anchorMax = {1, 1}, .pivot = {0, 0.5f}, .size = {length, 0}});
  if (Engine::SceneObject* row = Object().FindBelow("pageDots")) _dots.emplace(*row, pageCount, _dotColors);
  Object().LayOutNow();
  ShowPage(HasPage(firstShown) ? firstShown : 0);
}

Engine::SceneObject& PagedScroll::Page(int index) {
  Engine::SceneObject*& page = _pages.at(static_cast<std::size_t>(index));
  if (page) return *page;
  Engine::SceneObject& content = *_scroll->Object().Children().at(0);
  // The slot is set before the fill runs, so a callback that asks for this same page gets it
  // instead of filling it again.
  page = &content.AddChild("page");
  page->SetPlace({.anchorMin = {0, 0},
                  .anchorMax = {1, 1},
                  .pivot = {0, 0.5f},
                  .position = {_pageStep * static_cast<float>(index), 0},
                  .size = {-content.Place().size.x, 0}});
  _fill(index, *page);
  return *page;
}

void PagedScroll::ShowPage(int index) {
  if (!HasPage(index)) return;
  SetCurrent(index);
  _scroll->SetPosition(PositionOf(index));
  ShowSurroundings();
}

Engine::Task<> PagedScroll::ScrollToPage(int index, float seconds, Engine::Ease ease) {
  if (!HasPage(index)) co_return;
  // Both locals live in the coroutine's frame, so input stays blocked and IsBusy stays true until
  // the animation is over.
  const auto block = GetScene().Pointer().BlockInput();
  const auto busy = _scrolls.Take();
  SetCurrent(index);
  const float from = _scroll->Position(), to = PositionOf(index);
  co_await Animate(Object(), seconds, ease,
                   [&](float part) { _scroll->SetPosition(Engine::Mix(from, to, part)); });
}

Engine::Task<> PagedScroll::TurnBy(int offset) {
  const int index = _current + offset;
  if (!HasPage(index)) co_return;
  co_await ScrollToPage(index);
  PageChanged(index);
}

// Also called when a touch ends that was no drag.
void PagedScroll::EndSwipe() {
  // Taking the start out makes each drag count once, and a touch without a drag finds nothing here
  // and turns no page.
  const std::optional<float> start = std::exchange(_swipeStart, {});
  if (!start) return;
  const float distance = _scroll->Position() - *start;
  int index = _current;
  if (_swipesToNearest) {
    index = NearestPage();
  } else if (std::abs(distance) > DragThreshold) {
    // The threshold is relative to the whole way: with five pages, neighbours lie 0.25 apart, so
    // moving by 0.001 is 0.004 of a page.
    index += distance < 0 ? -1 : 1;
  }
  if (index == _current || !HasPage(index)) return;
  SetCurrent(index);
  PageChanged(index);
}

void PagedScroll::SetCurrent(int index) {
  _current = index;
  if (Engine::SceneObject* arrow = Object().FindBelow("previousPage")) arrow->SetActive(HasPage(index - 1));
  if (Engine::SceneObject* arrow = Object().FindBelow("nextPage")) arrow->SetActive(HasPage(index + 1));
}

void PagedScroll::ShowSurroundings() {
  if (_pages.empty()) return;
  const int middle = NearestPage();
  for (int index = 0; index < PageCount(); ++index) {
    const bool isNear = std::abs(index - middle) <= 1;
    // A page that is far away and was not created yet is left alone, as calling Page for it would
    // fill it just to hide it.
    if (isNear || _pages[static_cast<std::size_t>(index)]) Page(index).SetActive(isNear);
  }
  if (_dots) _dots->SetPage(middle);
  if (_dropsFarPages) DropFarPages();
}

void PagedScroll::DropFarPages() {
  const int middle = NearestPage();
  for (int index = 0; index < PageCount(); ++index) {
    Engine::SceneObject*& page = _pages[static_cast<std::size_t>(index)];
    // Measured from the current page too, so that the target of a long scroll isn't destroyed
    // while the scroll is still far from it. When resting on page 5, pages 4 to 6 are visible, 3
    // and 7 are hidden but kept, and 2 and 8 are dropped.
    const int distance = std::min(std::abs(index - middle), std::abs(index - _current));
    if (page && distance > KeptNeighbours) std::exchange(page, nullptr)->Destroy();
  }
}

float PagedScroll::PositionOf(int index) const {
  return PageCount() > 1 ? static_cast<float>(index) / static_cast<float>(PageCount() - 1) : 0;
}

// The earlier one of two that are equally near.
int PagedScroll::NearestPage() const {
  const float page = std::clamp(_scroll->Position(), 0.0f, 1.0f) * static_cast<float>(PageCount() - 1);
  // Rounds halves down: with five pages, position 0.625 is page 2.5, and the ceiling of 2.0 gives
  // page 2.
  return static_cast<int>(std::ceil(page - 0.5f));
}

}  // namespace Tilvane
