#pragma once

#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Button.h"

namespace Engine {

class ToggleGroup;

// A button that is on or off. Of its children named "on" and "off" it shows the one that holds.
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

// Of all toggles below it, one at the most is on. What goes off is told before what goes on.
class ToggleGroup : public Component {
 public:
  // Lets the player switch the chosen one off.
  bool allowsNone = false;

  Toggle* Chosen() const;
  void SetAllOffWithoutNotify();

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
