#pragma once

#include "Engine/Async/TaskScope.h"
#include "Engine/Scene/Pointer.h"
#include "Engine/Widgets/Plate.h"

namespace Engine {

// A button. Its plate, if it has one, sinks while pressed, and the children move with the plate's face.
class Button : public Component {
 public:
  Signal<> Clicked;

  bool IsInteractable() const { return _isInteractable; }
  void SetInteractable(bool isInteractable);

  // The plate's look while the button is disabled. The children are dimmed then.
  void SetDisabledLook(const Plate::Look& look) { _disabledLook = look; }

 protected:
  void Awake() override;

 private:
  void OnDisable() override;
  void Draw(Painter& painter) override;
  void SetPressed(float part);
  Task<> PressTo(float part, float seconds);

  bool _isInteractable = true;
  std::optional<Plate::Look> _disabledLook;
  Plate::Look _look;
  Plate* _plate = nullptr;
  std::vector<Connection> _connections;
  float _pressed = 0;
  TaskScope _movement;
};

}  // namespace Engine
