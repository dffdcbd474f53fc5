#pragma once

#include "Engine/Async/TaskScope.h"
#include "Engine/Scene/Pointer.h"
#include "Engine/Widgets/Plate.h"

namespace Engine {

// Something to press. Its plate, if it has one, gives way under the finger, and its children go with the
// face.
class Button : public Component {
 public:
  Signal<> Clicked;

  bool IsInteractable() const { return _isInteractable; }
  void SetInteractable(bool isInteractable);

  // How the plate looks while the button can't be pressed. What lies on it is pale then.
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
