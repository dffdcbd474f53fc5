#pragma once

#include "Engine/Core/Signal.h"
#include "Engine/Scene/Component.h"
#include "Features/Meta/GenericGameModes/GenericGameModesData.h"

namespace Tilvane {

// The main menu's button for the extra mode: <Use template="GenericGameModesButtonView"/>.
class GenericGameModesButtonView : public Engine::Component {
 public:
  // An inactive button shows a lock and can't be pressed.
  void Initialize(const std::string& label, GenericGameModesType type, bool isActive);

  Engine::Signal<GenericGameModesType> ButtonClicked;

 private:
  void Awake() override;

  GenericGameModesType _genericGameModesType = GenericGameModesType::None;
  Engine::Connection _click;
};

}  // namespace Tilvane
