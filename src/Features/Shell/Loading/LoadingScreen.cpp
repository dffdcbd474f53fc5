/*
 * Fades an overlay in or out, and puts it straight into its final state when forced to or when a
 * fade is cut short.
 */
#include "Features/Shell/Loading/LoadingScreen.h"

#include "Engine/Motion/Motion.h"
#include "Modules/Di/Disposable.h"

namespace Tilvane {

void LoadingScreen::ReadTemplate(const Engine::Attributes& attributes) {
  _showTime = attributes.Number("showTime", _showTime);
  _hideTime = attributes.Number("hideTime", _hideTime);
  _isHiddenByDefault = attributes.Flag("isHiddenByDefault", _isHiddenByDefault);
}

Engine::Task<> LoadingScreen::Show() {
  // Also runs when the task is cancelled in mid-fade. The object may be gone by then, and this
  // component with it, so the weak pointer is checked before anything is touched.
  const Velmora::Disposable end([this, alive = Object().Weak()] {
    if (!alive.expired()) ForceShow();
  });
  SetInteractionState(true);
  co_await Engine::FadeTo(Object(), 1, _showTime);
}

Engine::Task<> LoadingScreen::Hide() {
  const Velmora::Disposable end([this, alive = Object().Weak()] {
    if (!alive.expired()) ForceHide();
  });
  co_await Engine::FadeTo(Object(), 0, _hideTime);
}

void LoadingScreen::ForceShow() {
  SetInteractionState(true);
  Object().SetAlpha(1);
}

void LoadingScreen::ForceHide() {
  SetInteractionState(false);
  Object().SetAlpha(0);
}

}  // namespace Tilvane
