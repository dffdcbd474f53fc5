#pragma once

#include "Engine/Async/Task.h"
#include "Engine/Core/Holds.h"

namespace Tilvane {

class ContactUsPopupController;
class DeleteMyDataPopupController;

enum class SettingsPopupType { DeleteMyData, ContactUs };

// Opens the popups of the settings, one at a time.
class SettingsPopupService {
 public:
  SettingsPopupService(DeleteMyDataPopupController& deleteMyData, ContactUsPopupController& contactUs)
      : _deleteMyData(deleteMyData), _contactUs(contactUs) {}

  // Ends when the popup is gone, and tells whether the data was deleted or the mail sent. False at once while
  // another one is open.
  Engine::Task<bool> OpenPopup(SettingsPopupType popupType);

 private:
  DeleteMyDataPopupController& _deleteMyData;
  ContactUsPopupController& _contactUs;
  Engine::Holds _open;
};

}  // namespace Tilvane
