#pragma once

#include "Engine/Async/Task.h"

namespace Velmora {
class Application;
class AuthorizedRequestBuilder;
class ConsentCleanerService;
}  // namespace Velmora

namespace Tilvane {

class DeleteMyDataSettingsPopup;
class PlayerDataStores;
class PopupService;

// Deletes the player's data: on the server first, because that needs the ids on the device. Then it wipes the
// device and quits in one frame.
class DeleteMyDataPopupController {
 public:
  DeleteMyDataPopupController(PopupService& popups, PlayerDataStores& stores,
                              Velmora::ConsentCleanerService& consentCleaner,
                              const Velmora::AuthorizedRequestBuilder& requestBuilder,
                              Velmora::Application& application)
      : _popups(popups),
        _stores(stores),
        _consentCleaner(consentCleaner),
        _requestBuilder(requestBuilder),
        _application(application) {}

  // True when the popup was closed after the wipe.
  Engine::Task<bool> Show();

 private:
  Engine::Task<> OnDeleteDataClick(DeleteMyDataSettingsPopup& view);
  void WipeAndQuit(DeleteMyDataSettingsPopup& view);

  PopupService& _popups;
  PlayerDataStores& _stores;
  Velmora::ConsentCleanerService& _consentCleaner;
  const Velmora::AuthorizedRequestBuilder& _requestBuilder;
  Velmora::Application& _application;
  bool _isDeleted = false;
};

}  // namespace Tilvane
