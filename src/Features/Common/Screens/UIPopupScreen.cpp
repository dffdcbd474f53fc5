/*
 * Fades a popup in and out and keeps its touch state in step. Showing and hiding both go through
 * FadeTo, which numbers each fade in _fades, so that the latest one wins and an older one stops at
 * its next check. _isShowing stays true until a fade-out has run to its end, and WaitUntilHidden
 * waits for that.
 */
#include "Features/Common/Screens/UIPopupScreen.h"

#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

namespace Tilvane {

namespace {
constexpr float SmallestScale = 0.95f;
}

void UIPopupScreen::ReadTemplate(const Engine::Attributes& attributes) {
  _animateAlpha = attributes.Flag("animateAlpha", _animateAlpha);
  _grows = attributes.Flag("grows", _grows);
  _showDelay = attributes.Number("showDelay", _showDelay);
  _showTime = attributes.Number("showTime", _showTime);
  _hideTime = attributes.Number("hideTime", _hideTime);
}

void UIPopupScreen::SetTouchable(bool isTouchable) {
  // A member is the source, so that a derived popup can block with `this`.
  isTouchable ? InteractivityBlocker.Unblock(&_isShowing) : InteractivityBlocker.Block(&_isShowing);
  Engine::Group group = Object().GetGroup();
  group.catchesTouches = isTouchable;
  Object().SetGroup(group);
}

void UIPopupScreen::ShowFaded(float alpha) {
  Object().SetAlpha(alpha);
  if (_grows) Object().SetScale(Engine::Mix(SmallestScale, 1.0f, alpha));
}

Engine::Task<bool> UIPopupScreen::FadeTo(float alpha, float delay, float seconds) {
  // If a hide starts as fade 2 while show 1 still runs, 1 no longer equals _fades, so the show
  // stops changing the alpha and returns false. The weak handle is tested first, because _fades is
  // gone once the object is destroyed.
  const int fade = ++_fades;
  const auto alive = Object().Weak();
  const auto isCurrent = [=, this] { return !alive.expired() && fade == _fades; };
  // Without animation the delay is skipped too.
  if (_animateAlpha && seconds > 0) {
    if (delay > 0) co_await Engine::Pause(Object(), delay);
    if (!isCurrent()) co_return false;
    const float from = Object().GetGroup().alpha;
    co_await Engine::Animate(Object(), seconds, Engine::Eases::OutQuad, [=, this](float part) {
      if (isCurrent()) ShowFaded(Engine::Mix(from, alpha, part));
    });
    if (!isCurrent()) co_return false;
  }
  ShowFaded(alpha);
  co_return true;
}

Engine::Task<> UIPopupScreen::AnimateShow(bool skipAnimation) {
  GetScene().Pointer().Lose();  // the touched object is now below the popup
  // A popup that is fading out fades back in from its current alpha.
  const float from = std::exchange(_isShowing, true) ? Object().GetGroup().alpha : 0;
  Object().SetAlpha(from);
  SetTouchable(true);
  co_await FadeTo(1, _showDelay, skipAnimation ? 0 : _showTime);
}

Engine::Task<> UIPopupScreen::AnimateHide(bool skipAnimation) {
  SetTouchable(false);
  // A fade-out that was overtaken leaves the flag set, since the popup is being shown again.
  if (co_await FadeTo(0, 0, skipAnimation ? 0 : _hideTime)) _isShowing = false;
}

Engine::Task<> UIPopupScreen::HideAndDestroy() {
  // Taken before the signal and the fade, as the object may be gone after either.
  const auto alive = Object().Weak();
  PreDestroyingPopup();
  co_await AnimateHide(false);
  if (const auto object = alive.lock()) object->Destroy();
}

Engine::Task<> UIPopupScreen::WaitUntilHidden() {
  co_await GetScene().GetLoop().Until(
      [this, alive = Object().Weak()] { return alive.expired() || !_isShowing; });
}

}  // namespace Tilvane
