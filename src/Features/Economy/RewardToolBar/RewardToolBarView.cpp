/*
 * Builds a row of rewards and fades and scales it in and out. Showing and hiding both go through
 * AnimateTo, where a counter lets the newest animation win. A show that ran to its end may start a
 * timer in _autoHide, which a later show or hide, or disabling the bar, cancels.
 */
#include "Features/Economy/RewardToolBar/RewardToolBarView.h"

#include "Engine/Async/Combine.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Templates/Templates.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Economy/RewardToolBar/RewardView.h"

namespace Tilvane {

void RewardToolBarView::ReadTemplate(const Engine::Attributes& attributes) {
  // The present value is the default, so an attribute that is left out changes nothing.
  _disableTip = attributes.Flag("disableTip", _disableTip);
  _autoHideDelaySeconds = attributes.Number("autoHideDelaySeconds", _autoHideDelaySeconds);
  _fadeDuration = attributes.Number("fadeDuration", _fadeDuration);
  _scaleDuration = attributes.Number("scaleDuration", _scaleDuration);
}

void RewardToolBarView::OnEnable() { Object().Get("tip").SetActive(!_disableTip); }

void RewardToolBarView::SetupRewards(std::span<const Config::RewardData> rewards, bool useLabel) {
  Engine::SceneObject& row = Object().Get("rewardContainer");
  for (const auto& view : row.Children()) view->Destroy();

  std::string errors;
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    Engine::SceneObject& view = _templates.Create("RewardView", row);
    if (view.Find<RewardView>()->TrySetupReward(rewards[i], useLabel)) continue;
    errors += Engine::Fill("Failed to setup reward at index {0}: {1}\n", i, view.Name());
    view.Destroy();
  }
  // Laid out at once, because the bar takes its own size from the row on the next line.
  row.LayOutNow();
  Object().SetSize(row.Size());
  if (!errors.empty()) Logger().Error("{0}", errors);
}

Engine::Task<> RewardToolBarView::ShowRewardToolBarAsync(bool useAutoHide) {
  _autoHide.Cancel();
  // AnimateTo is tested first: when it returns false the bar may be gone, and Object() must not be
  // touched.
  if (co_await AnimateTo(1) && useAutoHide && Object().IsActiveInTree()) _autoHide.Start(AutoHide());
}

Engine::Task<> RewardToolBarView::HideRewardToolBarAsync() {
  _autoHide.Cancel();
  co_await AnimateTo(0);
}

// Goes to AnimateTo directly, since HideRewardToolBarAsync would cancel the very task that runs
// here.
Engine::Task<> RewardToolBarView::AutoHide() {
  co_await Engine::Pause(Object(), _autoHideDelaySeconds);
  co_await AnimateTo(0);
}

Engine::Task<bool> RewardToolBarView::AnimateTo(float value) {
  Engine::SceneObject& bar = Object();
  // Each call takes the next number. When animation 5 starts, animation 4 skips its remaining
  // steps and returns false.
  const auto isCurrent = [this, alive = bar.Weak(), animation = ++_animations] {
    return !alive.expired() && animation == _animations;
  };
  const auto animate = [&](float from, float seconds, void (Engine::SceneObject::*set)(float)) {
    return Engine::Animate(bar, seconds, Engine::Eases::Linear, [&, from, set](float part) {
      if (isCurrent()) (bar.*set)(Engine::Mix(from, value, part));
    });
  };
  // Both start from what the bar shows now, so a takeover makes no jump: from alpha 0.4 to 1, the
  // halfway value is 0.7.
  co_await Engine::AllOf(animate(bar.GetGroup().alpha, _fadeDuration, &Engine::SceneObject::SetAlpha),
                         animate(bar.Place().scale.x, _scaleDuration, &Engine::SceneObject::SetScale));
  co_return isCurrent();
}

}  // namespace Tilvane
