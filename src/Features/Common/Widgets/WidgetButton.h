#pragma once

#include "Engine/Templates/Attributes.h"
#include "Engine/Widgets/Button.h"

namespace Tilvane {

// A feature's button, on a template's <Button>. Optional children: "active" and "locked", of which one is
// shown, a badge "notification" and a caption "label".
class WidgetButton : public Engine::Component {
 public:
  static constexpr float HideDuration = 0.3f;

  void SetStateActive() { SetState(true, false); }
  void SetStateLocked() { SetState(false, false); }
  void SetStateNotification() { SetState(true, true); }
  void SetStateDisabled();  // hidden

  void HideAndDestroy();

  Engine::Signal<> ButtonClick;

  void ReadTemplate(const Engine::Attributes& attributes);

 protected:
  void Awake() override;

 private:
  void SetState(bool isUsable, bool hasNews);
  Engine::Task<> Shrink();

  Engine::Color _activeTextColor;
  Engine::Color _lockedTextColor = Engine::Color::Hex(0x6F535B, 0.6f);
  Engine::Connection _click;
};

}  // namespace Tilvane
