/*
 * Ties the one button to both the popup's answer and its Clicked signal.
 */
#include "Features/Common/Popups/SingleButtonPopup.h"

namespace Tilvane {

void SingleButtonPopup::PostAwake() {
  AnswerOnClick("mainButton", PlayerClickType::Continue);
  OnClick("mainButton", [this] { Clicked(); });
}

}  // namespace Tilvane
