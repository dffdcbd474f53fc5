/*
 * Wires the popup's two buttons and chooses between its coin design and its default one. Restart
 * answers the popup at once, while the other button only raises a signal.
 */
#include "Features/Modes/PictureLevels/PictureLevelOutOfTimePopup.h"

#include "Engine/Widgets/Label.h"

namespace Tilvane {

void PictureLevelOutOfTimePopup::PostAwake() {
  AnswerOnClick("restartButton", PictureOutOfTimeChoice::Restart);
  OnClick("turnOffTimerButton", [this] { TurnOffTimerButtonClick(); });
}

// The price is written even when its design is hidden.
void PictureLevelOutOfTimePopup::Initialize(bool currencyIsEnabled, int priceUnlimitedPictureTimer) {
  Object().Get("defaultDesign").SetActive(!currencyIsEnabled);
  Object().Get("currencyDesign").SetActive(currencyIsEnabled);
  Object().Get<Engine::Label>("currencyPrice").SetText(std::to_string(priceUnlimitedPictureTimer));
}

}  // namespace Tilvane
