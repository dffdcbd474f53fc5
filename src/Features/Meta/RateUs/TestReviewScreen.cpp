/*
 * Lets a tap on a star choose a rating, shows it for 0.8 seconds and then sets Closed, which the
 * cross sets at once.
 */
#include "Features/Meta/RateUs/TestReviewScreen.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SystemOverlay.h"

namespace Tilvane {

namespace {
constexpr double SecondsWithStars = 0.8;
}

void TestReviewScreen::PostAwake() {
  Object().FindOrAdd<Engine::SystemOverlay>();
  OnClick("closeButton", [this] { Closed.Set(); });
  const auto& stars = Object().Get("stars").Children();
  for (int i = 0; i < std::ssize(stars); ++i) {
    // The lambda keeps the star's place counted from 1, so the third child rates 3.
    OnClick(stars[i]->Name(), [this, count = i + 1] { Object().Work().Start(Rate(count)); });
  }
  Fill(0);
}

void TestReviewScreen::Fill(int stars) {
  // The count falls by one per star. With 2 the first two stars see 2 and 1 and are opaque, and
  // the others see 0 and less and are dimmed.
  for (const auto& star : Object().Get("stars").Children()) star->SetAlpha(stars-- > 0 ? 1 : 0.25f);
}

Engine::Task<> TestReviewScreen::Rate(int stars) {
  Fill(stars);
  co_await GetScene().GetLoop().GameTime().Delay(SecondsWithStars);
  Closed.Set();
}

}  // namespace Tilvane
