/*
 * Passes a popup request to the matching controller and refuses it while another popup is open.
 */
#include "Features/Shell/Settings/SettingsPopupService.h"

#include "Features/Shell/Settings/ContactUsPopup.h"
#include "Features/Shell/Settings/DeleteMyDataPopupController.h"

namespace Tilvane {

Engine::Task<bool> SettingsPopupService::OpenPopup(SettingsPopupType popupType) {
  if (_open.IsAny()) co_return false;
  // Held by the coroutine until the popup ends, also when it ends with an exception.
  const auto open = _open.Take();
  switch (popupType) {
    case SettingsPopupType::DeleteMyData: co_return co_await _deleteMyData.Show();
    case SettingsPopupType::ContactUs: co_return co_await _contactUs.Show();
  }
  throw std::out_of_range("popupType");
}

}  // namespace Tilvane
