#include "Features/Common/Popups/NoInternetConnectionPopup.h"

#include "Features/Common/Popups/GenericPopup.h"
#include "Features/Common/Popups/PopupService.h"

namespace Tilvane {

Engine::Task<> ShowNoInternetConnectionPopup(PopupService& popups) {
  co_await popups.Show<GenericPopup>({.address = "NoInternetConnectionPopup"});
}

}  // namespace Tilvane
