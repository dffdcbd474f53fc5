/*
 * Runs the placeholder's countdown and its close button independently of each other. Closing sets
 * Closed, while reaching zero calls onWatched and leaves the screen open.
 */
#include "Features/Economy/Ads/TestVideoScreen.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SystemOverlay.h"
#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

void TestVideoScreen::PostAwake() {
  OnClick("closeButton", [this] { Closed.Set(); });
}

void TestVideoScreen::Play(bool isRewarded, std::function<void()> onWatched) {
  // Or else an ad that begins during a transition could never be closed.
  Object().FindOrAdd<Engine::SystemOverlay>();
  // Play returns at once, and the countdown goes on as work of the screen's object.
  Object().Work().Start(CountDown(isRewarded, std::move(onWatched)));
}

Engine::Task<> TestVideoScreen::CountDown(bool isRewarded, std::function<void()> onWatched) {
  auto& status = Object().Get<Engine::Label>("status");
  // With Seconds at 5 the label shows 5, 4, 3, 2, 1, and onWatched follows after the fifth delay.
  for (int left = Seconds; left > 0; --left) {
    isRewarded ? LocalizeText(status, "TestVideo_Wait", left) : status.SetText(std::to_string(left));
    co_await GetScene().GetLoop().RealTime().Delay(1);
  }
  isRewarded ? LocalizeText(status, "TestVideo_Earned") : status.SetText("");
  onWatched();
}

}  // namespace Tilvane
