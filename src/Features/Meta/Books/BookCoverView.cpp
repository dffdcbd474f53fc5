/*
 * Shows a book's cover, title and progress, and plays the animations for a gain in progress, for a
 * glare and for changing the cover. Init must come first, because it stores the arguments that the
 * later steps count with. For an animated gain it shows one step less, and AnimateIncrementation
 * then moves the bar and the numbers up to the real value.
 */
#include "Features/Meta/Books/BookCoverView.h"

#include "Engine/Async/Combine.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Particles.h"
#include "Engine/Widgets/ProgressBar.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Meta/Books/BooksDatabase.h"

namespace Tilvane {

using Engine::SceneObject;
using Engine::Task;

namespace {

constexpr int BooksAnimIntroDelay = 500;  // milliseconds
constexpr float IncrementAnimTime = 1, GlareAnimTime = 2;
constexpr float GlareCrossingTime = 0.8f;
constexpr float CoverOutTime = 0.2f, CoverInTime = 0.45f;

// Moves the glare from left to right across its parent and hides it again. With a parent 500 wide
// it runs from -600 to 600, so it starts and ends beyond the edges.
Task<> Cross(SceneObject& glare) {
  const float reach = glare.Parent()->Size().x * 1.2f;
  glare.SetActive(true);
  co_await Engine::Animate(glare, GlareCrossingTime, Engine::Eases::InOutSine,
                           [&](float part) { glare.SetPosition({Engine::Mix(-reach, reach, part), 0}); });
  glare.SetActive(false);
}

}  // namespace

bool BookCoverView::Init(const BookCoverViewArgs& args, bool prepareForAnimation) {
  _args = args;
  const BookInfo* book = _database.TryGetBookInfo(args.id);
  Object().SetAlpha(book ? 1 : 0);
  if (!book) return false;

  // With a progress of 7 the view starts at 6; a progress of 0 stays 0, so it never shows -1.
  const int shown = prepareForAnimation && args.progress > 0 ? args.progress - 1 : args.progress;
  LocalizeText(Object().Get<Engine::Label>("book-title"), book->TitleId());
  Object().Get<Engine::Image>("book-cover").SetAddress(book->Cover());
  Object().Get<Engine::ProgressBar>("book-bar").SetValue(FillOf(shown));
  ShowPages(shown);
  return true;
}

// Uses the localized text if the template named one, and the plain "7/12" form otherwise.
void BookCoverView::ShowPages(int progress) {
  auto& pages = Object().Get<Engine::Label>("book-pages");
  if (_pageText.empty())
    pages.SetText(Engine::Fill("{0}/{1}", progress, _args.price));
  else
    LocalizeText(pages, _pageText, progress, _args.price);
}

Task<> BookCoverView::AnimateIncrementation() {
  auto& bar = Object().Get<Engine::ProgressBar>("book-bar");
  // Starts from what the bar shows now, so the movement joins on without a jump whatever Init has
  // set.
  const float from = bar.Value(), to = FillOf(_args.progress);
  // NOLINTNEXTLINE(*-capturing-lambda-coroutines): the closure lives in this frame until it has ended
  const auto countHalfway = [this]() -> Task<> {
    co_await Engine::Pause(Object(), IncrementAnimTime / 2);
    ShowPages(_args.progress);
  };
  // The constant is in milliseconds and Pause takes seconds: 500 becomes 0.5.
  co_await Engine::Pause(Object(), BooksAnimIntroDelay / 1000.0f);
  // The bar fills over one second and the numbers change in the middle of it, at half a second.
  // With the pause before, the whole takes 1.5 seconds.
  co_await Engine::AllOf(countHalfway(),
                         Engine::Animate(Object(), IncrementAnimTime, Engine::Eases::OutQuad,
                                         [&](float part) { bar.SetValue(Engine::Mix(from, to, part)); }));
}

Task<> BookCoverView::AnimateGlare() {
  Object().Get<Engine::Particles>("book-sparkles").Play();
  // AllOf waits for the longest part, so this lasts at least 2 seconds although the glare has
  // crossed after 0.8.
  co_await Engine::AllOf(Cross(Object().Get("glare")), Engine::Punch(Object().Get("book-cover"), 0.1f, 1.2f),
                         Engine::Pause(Object(), GlareAnimTime));
}

Task<> BookCoverView::AnimateCoverOut() {
  return Engine::ScaleTo(Object().Get("book-cover"), 0, CoverOutTime, Engine::Eases::InQuad);
}

// Not a coroutine itself, so the cover is set to 0 at the call and not first when the task is
// awaited. OutBack takes it slightly beyond full size before it settles at 1.
Task<> BookCoverView::AnimateCoverIn() {
  SceneObject& cover = Object().Get("book-cover");
  cover.SetScale(0);
  return Engine::ScaleTo(cover, 1, CoverInTime, Engine::Eases::OutBack);
}

}  // namespace Tilvane
