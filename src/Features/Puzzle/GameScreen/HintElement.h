#pragma once

#include <string>

#include "Engine/Motion/Motion.h"
#include "Engine/Templates/Attributes.h"

namespace Tilvane {

// A hint button with two badges, for templates that don't use the booster panel. No level of the game has
// one: its hints are the buttons of BoostersPanelView. Its children are "hintButton",
// "availableHintsNotification" with "availableHintsText", "adsHintsNotification" and "visualCenter".
class HintElement : public Engine::Component {
 public:
  Engine::Signal<> HintButtonClicked;

  void ReadTemplate(const Engine::Attributes& attributes);

  void SetAvailableHints(const std::string& availableHints);
  void ActivateAvailableHintsNotification() { ShowBadge(false); }
  void ActivateAdsHintsNotification() { ShowBadge(true); }

  // Input changes at once, the look with a fade.
  void Enable() { SetEnabled(true); }
  void Disable() { SetEnabled(false); }

  // The target of flying effects, on the canvas.
  Engine::Vec2 GetVisualCenterPosition() const { return Object().Get("visualCenter").CanvasPosition(); }

 private:
  void Awake() override;
  void ShowBadge(bool isVideo);
  void SetEnabled(bool isEnabled);

  float _targetAlpha = 0.4f, _fadeShowTime = 0.3f;
  Engine::Connection _clicked;
  Engine::Movement _alphaTween;
};

}  // namespace Tilvane
