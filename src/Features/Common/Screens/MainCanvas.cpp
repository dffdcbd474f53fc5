/*
 * Finds a layer's container by the name of its enum value, so renaming an enumerator also requires
 * renaming the object on the canvas.
 */
#include "Features/Common/Screens/MainCanvas.h"

#include <stdexcept>

namespace Tilvane {

Engine::SceneObject& MainCanvas::GetContainerTransformByType(ScreenLocation location) const {
  switch (location) {
    case ScreenLocation::MainContainer:
    case ScreenLocation::SecondLayerContainer:
    case ScreenLocation::CurrencyUnderPopups:
    case ScreenLocation::PopupContainer:
    case ScreenLocation::CurrencyOverPopups:
    case ScreenLocation::TutorialContainer:
    case ScreenLocation::LoadingContainer: return Object().Get(Engine::NameOf(location));
    case ScreenLocation::None: break;
  }
  // None gets here through its break, and a number outside the enum because it matches no case.
  throw std::invalid_argument("Screen location type is None or not supported.");
}

}  // namespace Tilvane
