#pragma once

#include "Engine/Async/Task.h"
#include "Engine/Templates/Attributes.h"
#include "Features/Common/Screens/UIScreen.h"

namespace Tilvane {

// A screen that comes and goes. It fades when its template says animateAlpha="yes", else it is there or gone
// at once. With grows="yes" it is a little smaller while it is transparent; its scrim must reach beyond the
// screen. Most popups derive from PopupView and are opened by PopupService.
class UIPopupScreen : public UIScreen {
 public:
  static constexpr float ShowTimeDefault = 0.2f;
  static constexpr float HideTimeDefault = 0.2f;

  float ShowDelay() const { return _showDelay; }
  float ShowTime() const { return _showTime; }
  float HideTime() const { return _hideTime; }

  virtual void Show() {}

  Engine::Task<> HideAsync() { return AnimateHide(false); }
  Engine::Task<> HideAndDestroy();
  Engine::Task<> WaitUntilHidden();

  // Raised before HideAndDestroy starts to hide.
  Engine::Signal<> PreDestroyingPopup;

  void ReadTemplate(const Engine::Attributes& attributes);

 protected:
  // A newer show or hide takes over from one that still runs.
  Engine::Task<> AnimateShow(bool skipAnimation = false);
  Engine::Task<> AnimateHide(bool skipAnimation);

  float _showDelay = 0;
  float _showTime = ShowTimeDefault;
  float _hideTime = HideTimeDefault;

 private:
  void SetTouchable(bool isTouchable);

  void ShowFaded(float alpha);

  // Returns false when a newer fade took over.
  Engine::Task<bool> FadeTo(float alpha, float delay, float seconds);

  bool _animateAlpha = false;
  bool _grows = false;
  bool _isShowing = false;
  int _fades = 0;
};

}  // namespace Tilvane
