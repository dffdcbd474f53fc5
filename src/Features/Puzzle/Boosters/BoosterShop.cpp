/*
 * Shows a popup with one button and ends when the popup service's task does.
 */
#include "Features/Puzzle/Boosters/BoosterShop.h"

#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Popups/SingleButtonPopup.h"

namespace Tilvane {

Engine::Task<> BoosterShop::Open() {
  co_await _popups.Show<SingleButtonPopup>({.address = "NotEnoughCoinsPopup"});
}

}  // namespace Tilvane
