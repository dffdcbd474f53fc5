#pragma once

#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Button.h"

namespace Engine {

class ToggleGroup;

// A button that is on or off. It shows its child "on" or its child "off" accordingly.
class Toggle : public Button {
 public:
  Signal<bool> Changed;

  bool IsOn() const { return _isOn; }
  void SetOn(bool isOn);
  void SetOnWithoutNotify(bool isOn);

 protected:
  void Awake() override;

 private:
  friend class ToggleGroup;
  virtual void Show(bool isAtOnce);
  void Set(bool isOn, bool notifies);

  bool _isOn = false;
  ToggleGroup* _group = nullptr;
  Connection _click;
};

// Keeps at most one of the toggles below it on. The toggle that goes off is notified first.
class ToggleGroup : public Component {
 public:
  // Whether the player may switch the selected toggle off.
  bool allowsNone = false;

  Toggle* Chosen() const;

 private:
  friend class Toggle;
  void Choose(Toggle& toggle, bool notifies);

  std::weak_ptr<SceneObject> _chosen;
};

// A toggle with a knob that slides along a track.
class Switch : public Toggle {
 public:
  struct Look {
    std::pair<Color, Color> on;
    Color off, knob;
  };
  void SetLook(const Look& look) { _look = look; }

 private:
  void Show(bool isAtOnce) override;
  void Draw(Painter& painter) override;

  Look _look;
  float _place = 0;  // of the knob: 0 off, 1 on
  Movement _slide;
};

}  // namespace Engine
