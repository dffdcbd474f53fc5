/*
 * Turns a click on the popup's button into its own Clicked signal, and starts the inherited
 * fade-in as a task.
 */
#include "Features/Common/Screens/SingleButtonPopup.h"

#include "Engine/Widgets/Button.h"

namespace Tilvane {

void SingleButtonPopup::PostAwake() {
  _mainButton = Object().Get<Engine::Button>("mainButton").Clicked.Subscribe([this] { Clicked(); });
}

void SingleButtonPopup::Show() { Object().Work().Start(AnimateShow()); }

}  // namespace Tilvane
