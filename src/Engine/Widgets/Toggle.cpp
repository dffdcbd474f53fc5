/*
 * Puts a click and both setters through Set, which stores the state, has the group switch off the
 * toggle chosen before, shows the result and then notifies. Show is virtual: a plain toggle swaps
 * two children, while Switch slides the knob that Draw paints.
 */
#include "Engine/Widgets/Toggle.h"

#include "Engine/Scene/Scene.h"

namespace Engine {

void Toggle::Awake() {
  Button::Awake();
  _group = Object().FindInParents<ToggleGroup>();
  _click = Clicked.Subscribe([this] {
    // In a group without allowsNone, a click can't switch the chosen toggle off, but SetOn(false)
    // still can.
    if (!_isOn || !_group || _group->allowsNone) SetOn(!_isOn);
  });
  if (_isOn && _group) _group->Choose(*this, false);
  Show(true);
}

void Toggle::SetOn(bool isOn) { Set(isOn, true); }
void Toggle::SetOnWithoutNotify(bool isOn) { Set(isOn, false); }

void Toggle::Set(bool isOn, bool notifies) {
  if (_isOn == isOn) return;
  _isOn = isOn;
  if (isOn && _group) _group->Choose(*this, notifies);
  Show(!notifies);
  if (notifies) Changed(isOn);
}

void Toggle::Show(bool isAtOnce) {
  if (SceneObject* on = Object().FindBelow("on")) on->SetActive(_isOn);
  if (SceneObject* off = Object().FindBelow("off")) off->SetActive(!_isOn);
}

Toggle* ToggleGroup::Chosen() const {
  const auto chosen = _chosen.lock();
  Toggle* toggle = chosen ? chosen->Find<Toggle>() : nullptr;
  return toggle && toggle->IsOn() ? toggle : nullptr;
}

void ToggleGroup::Choose(Toggle& toggle, bool notifies) {
  Toggle* before = Chosen();
  // Stored before the old toggle goes off, so its listeners already get the new one from Chosen.
  _chosen = toggle.Object().Weak();
  if (before && before != &toggle) before->Set(false, notifies);
}

void Switch::Show(bool isAtOnce) {
  // Starts from the knob's present place, so a switch reversed halfway doesn't jump.
  const float from = _place, to = IsOn() ? 1 : 0;
  _slide.Start(Animate(Object(), isAtOnce ? 0 : 0.15f, Eases::OutQuad, [=, this](float part) {
    _place = Mix(from, to, part);
    GetScene().MarkChanged();
  }));
}

void Switch::Draw(Painter& painter) {
  const Rect track = Object().LocalRect();
  const float height = track.Size().y, margin = height / 11, knob = height - 2 * margin;
  painter.RoundRect(track, height / 2, Mix(_look.off, _look.on.first, _place),
                    Mix(_look.off, _look.on.second, _place));
  const Vec2 corner = track.min + Vec2{Mix(margin, track.Size().x - knob - margin, _place), margin};
  painter.RoundRect({corner, corner + Vec2{knob, knob}}, knob / 2, _look.knob);
}

}  // namespace Engine
