/*
 * Wires the popup's buttons on waking, while Initialize later supplies the address, the text and
 * whether the popup can be closed. Initialize has to run before the first tap on the update
 * button, which reads the stored address.
 */
#include "Features/Shell/Menu/ForceUpdateScreen.h"

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

void ForceUpdateScreen::PostAwake() {
  OnClick("updateButton", [this] { OnUpdateClick(); });
  AnswerOnClick("closeButton", PlayerClickType::Close);
}

void ForceUpdateScreen::Initialize(std::string updatePath, UpdatePopupType updateType) {
  _updatePath = std::move(updatePath);
  const bool isSoft = updateType == UpdatePopupType::SoftUpdate;
  Object().Get("closeButton").SetActive(isSoft);
  LocalizeText(Object().Get<Engine::Label>("description"), isSoft ? "Update_Soft" : "Update_Force");
}

void ForceUpdateScreen::OnUpdateClick() {
  // An empty path gives npos as well, so a missing or blank address is logged and not opened.
  if (_updatePath.find_first_not_of(" \t\r\n") == std::string::npos) {
    Logger().Error("ForceUpdateScreen failed to get update path");
    return;
  }
  _opener.Open(_updatePath);
}

}  // namespace Tilvane
