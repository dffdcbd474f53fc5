#pragma once

#include "Engine/Scene/Pointer.h"

// Components that report the use of a button, a toggle or a touch area, and repeat it in a replay.
namespace Velmora::EndToEnd {

struct InteractionData {
  std::optional<std::string> Payload;
  Engine::Vec2 Position;
};

enum class InteractionValidationType { None = 0, ClickValidation = 2 };

class IRecordedElement : public Engine::Component {
 public:
  Engine::Signal<const InteractionData&> UserInteracted;
  InteractionValidationType interactionValidationType = InteractionValidationType::ClickValidation;

  // False when the element refuses.
  virtual bool TrySimulateUserInput(const InteractionData& data) = 0;

 protected:
  bool PassesValidation() const;

  Engine::Connection _used;
};

class RecordedButtonContainer : public IRecordedElement {
 public:
  bool TrySimulateUserInput(const InteractionData&) override;

 private:
  void Awake() override;
};

// A toggle of a group reports only when it is switched on.
class RecordedToggleContainer : public IRecordedElement {
 public:
  bool TrySimulateUserInput(const InteractionData&) override;

 private:
  void Awake() override;

  bool _isInGroup = false;
};

// For any other touch area. It reports where it was clicked, and never refuses.
class RecordedPointerContainer : public IRecordedElement {
 public:
  Engine::Signal<const Engine::Touch&> ClickEvent;

  bool TrySimulateUserInput(const InteractionData& data) override;

  // Between canvas units and fractions of the screen from its bottom left corner.
  Engine::Vec2 NormalizePosition(Engine::Vec2 point) const;
  Engine::Vec2 DenormalizePosition(Engine::Vec2 fraction) const;

 private:
  void Awake() override;
};

namespace UIInteraction {
// Whether a touch in its middle would click the object or one of its descendants now.
bool IsUIObjectClickable(const Engine::SceneObject& target);
}  // namespace UIInteraction

}  // namespace Velmora::EndToEnd
