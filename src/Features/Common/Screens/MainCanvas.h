#pragma once

#include "Engine/Core/EnumName.h"
#include "Engine/Scene/SceneObject.h"

namespace Tilvane {

// The layers, from the bottom to the top.
enum class ScreenLocation {
  None = 0,
  MainContainer = 10,         // full screens and many popups
  SecondLayerContainer = 20,  // what lies over a full screen
  CurrencyUnderPopups = 30,   // the coin counter while it stays under popups
  PopupContainer = 40,
  CurrencyOverPopups = 50,  // the coin counter while it shows above them
  TutorialContainer = 60,
  LoadingContainer = 70
};

// The root of all screens and popups, with one container per layer.
class MainCanvas : public Engine::Component {
 public:
  // Throws std::invalid_argument for None.
  Engine::SceneObject& GetContainerTransformByType(ScreenLocation location) const;
};

}  // namespace Tilvane

template <>
inline constexpr std::size_t Engine::lastNamedValue<Tilvane::ScreenLocation> = 70;
