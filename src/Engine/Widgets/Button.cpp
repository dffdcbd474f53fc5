/*
 * Turns touches into a click signal and a sinking plate. Awake finds the plate and subscribes to
 * the touch area; pressing and releasing start PressTo, which moves _pressed and the plate through
 * SetPressed.
 */
#include "Engine/Widgets/Button.h"

#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

namespace {
constexpr float PressTime = 0.06f, ReleaseTime = 0.12f, PressDepth = 2.0f / 3;
constexpr float DisabledContent = 0.7f;
}  // namespace

void Button::Awake() {
  _plate = Object().Find<Plate>();
  if (_plate) _look = _plate->GetLook();
  auto& area = Object().FindOrAdd<TouchArea>();
  const auto press = [this](float part, float seconds) {
    // Two movements at once would both set _pressed.
    _movement.Cancel();
    _movement.Start(PressTo(part, seconds));
  };
  _connections.push_back(area.Pressed.Subscribe([this, press, &area](const Touch&) {
    if (_isInteractable && area.IsInteractable()) press(PressDepth, PressTime);
  }));
  // Does not ask for _isInteractable, so a button that is disabled while held still rises.
  _connections.push_back(area.Released.Subscribe([press](const Touch&) { press(0, ReleaseTime); }));
  _connections.push_back(area.Clicked.Subscribe([this](const Touch&) {
    if (_isInteractable) Clicked();
  }));
  // SetInteractable may have run before there was a plate to change.
  if (!_isInteractable && _plate && _disabledLook) _plate->SetLook(*_disabledLook);
}

void Button::OnDisable() {
  _movement.Cancel();
  // A cancelled movement would leave the plate partly sunk.
  SetPressed(0);
}

void Button::SetInteractable(bool isInteractable) {
  if (_isInteractable == isInteractable) return;
  _isInteractable = isInteractable;
  if (_plate && _disabledLook) _plate->SetLook(isInteractable ? _look : *_disabledLook);
}

void Button::Draw(Painter& painter) {
  if (!_isInteractable && _disabledLook) painter.alpha *= DisabledContent;
}

Task<> Button::PressTo(float part, float seconds) {
  // Released at 0.4, the plate rises from there without a jump.
  const float from = _pressed;
  co_await Animate(Object(), seconds, Eases::OutQuad,
                   [=, this](float time) { SetPressed(Mix(from, part, time)); });
}

void Button::SetPressed(float part) {
  _pressed = part;
  if (_plate) _plate->SetPressed(part);
}

}  // namespace Engine
