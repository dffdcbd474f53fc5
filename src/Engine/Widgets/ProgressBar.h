#pragma once

#include "Engine/Scene/Pointer.h"

namespace Engine {

// A bar that shows a value from 0 to 1.
class ProgressBar : public Component {
 public:
  struct Look {
    Color track;
    std::pair<Color, Color> fill;  // from top to bottom
    Color knob;                    // of a slider
  };
  void SetLook(const Look& look) { _look = look; }

  float Value() const { return _value; }
  void SetValue(float value);

 protected:
  void Draw(Painter& painter) override;

  Look _look;

 private:
  float _value = 0;
};

// A progress bar that the player sets.
class Slider : public ProgressBar {
 public:
  Signal<float> Changed;  // raised only when the player moves the knob

 private:
  void Awake() override;
  void Draw(Painter& painter) override;
  void Follow(const Touch& touch);

  std::vector<Connection> _connections;
};

}  // namespace Engine
