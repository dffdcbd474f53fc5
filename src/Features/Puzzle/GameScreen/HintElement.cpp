/*
 * Drives a hint button by switching its child objects. A click on the inner button is passed on as
 * HintButtonClicked, and both enabling and disabling go through SetEnabled, which fades the whole
 * object with one tween.
 */
#include "Features/Puzzle/GameScreen/HintElement.h"

#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Label.h"

namespace Tilvane {

void HintElement::ReadTemplate(const Engine::Attributes& attributes) {
  // The member's own value is the fallback, so 0.4 and 0.3 hold unless the template sets others.
  _targetAlpha = attributes.Number("targetAlpha", _targetAlpha);
  _fadeShowTime = attributes.Number("fadeShowTime", _fadeShowTime);
}

void HintElement::Awake() {
  _clicked = Object().Get<Engine::Button>("hintButton").Clicked.Subscribe([this] { HintButtonClicked(); });
}

void HintElement::SetAvailableHints(const std::string& availableHints) {
  Object().Get<Engine::Label>("availableHintsText").SetText(availableHints);
}

void HintElement::ShowBadge(bool isVideo) {
  Object().Get("availableHintsNotification").SetActive(!isVideo);
  Object().Get("adsHintsNotification").SetActive(isVideo);
}

void HintElement::SetEnabled(bool isEnabled) {
  Engine::Group group = Object().GetGroup();
  group.isInteractable = group.catchesTouches = isEnabled;
  Object().SetGroup(group);
  _alphaTween.Start(Engine::FadeTo(Object(), isEnabled ? 1 : _targetAlpha, _fadeShowTime));
}

}  // namespace Tilvane
