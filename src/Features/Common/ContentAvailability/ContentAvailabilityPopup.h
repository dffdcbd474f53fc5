#pragma once

#include "Features/Common/Popups/PopupView.h"

namespace Tilvane {

// Stays until the content is there, which answers Continue, or until the player goes back.
class ContentAvailabilityPopup : public PopupView<> {
 private:
  void PostAwake() override { AnswerOnClick("backButton", PlayerClickType::Back); }
};

}  // namespace Tilvane
