/*
 * Plays placeholder ads inside the game's own scene. A video covers the game until its screen is
 * closed; a banner shrinks the safe area until it is hidden. The area from before the banner is
 * kept so that HideBanner can put it back.
 */
#include "Features/Economy/Ads/TestAdsHost.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Features/Common/Screens/ScreenHandle.h"
#include "Features/Economy/Ads/TestVideoScreen.h"
#include "Modules/AppEvents/ApplicationPause.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

bool TestAdsHost::IsOnline() const { return _network.IsReachable(); }

Engine::Task<> TestAdsHost::PlayVideo(Velmora::AdElementType type, std::function<void()> onWatched) {
  const ScreenHandle screen(*_templates.Create("TestVideoScreen", _scene.Root()).Find<TestVideoScreen>());
  // A weak reference lets ShowBanner find an open video without keeping it alive.
  _video = screen->Object().Weak();
  screen->Play(type == Velmora::AdElementType::Rewarded, std::move(onWatched));
  _scene.Pointer().Lose();
  // No guard: this task is destroyed only when the game ends, and then nothing is to be resumed.
  _pause.SetCovered(true);
  // Waits for the closing, not for the countdown, so the task can end without onWatched having
  // been called.
  co_await screen->Closed.Wait();
  _pause.SetCovered(false);
}

void TestAdsHost::ShowBanner(Velmora::BannerPosition position) {
  // A second call changes nothing while a banner exists, even if it asks for the other position.
  if (!_banner.expired()) return;
  Engine::SceneObject& banner = _templates.Create("TestBanner", _scene.Root());
  _banner = banner.Weak();
  if (const auto video = _video.lock()) banner.SetSiblingIndex(video->SiblingIndex());

  const bool isTop = position == Velmora::BannerPosition::Top;
  Engine::Placement place = banner.Place();
  // Anchors and pivot share one edge, which keeps the banner flush with it; y is 0 at the top.
  place.anchorMin.y = place.anchorMax.y = place.pivot.y = isTop ? 0 : 1;
  banner.SetPlace(place);

  const auto takeStrip = [this, isTop, height = place.size.y] {
    TakeStrip(isTop ? height : 0, isTop ? 0 : height);
  };
  takeStrip();
  // A resized window sets the safe area anew.
  _resized = _scene.Resized().Subscribe([this, takeStrip] {
    // Without this test a resize that left the area alone would take the strip twice: a bottom
    // edge of 800 with a banner of 50 would go to 750 and then 700.
    if (_scene.SafeArea() != _reducedSafeArea) takeStrip();
  });
}

void TestAdsHost::TakeStrip(float top, float bottom) {
  _reducedSafeArea = _deviceSafeArea = _scene.SafeArea();
  _reducedSafeArea.min.y += top;
  _reducedSafeArea.max.y -= bottom;
  _scene.SetSafeArea(_reducedSafeArea);
}

void TestAdsHost::HideBanner() {
  const auto banner = std::exchange(_banner, {}).lock();
  if (!banner) return;
  banner->Destroy();
  // A handler left connected would take the strip again at the next resize, with no banner there.
  _resized.Disconnect();
  _scene.SetSafeArea(_deviceSafeArea);
}

}  // namespace Tilvane
