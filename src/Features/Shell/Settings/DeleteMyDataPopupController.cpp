/*
 * Runs the deletion dialog from the question to the wipe. Show subscribes to the view's buttons;
 * the delete button goes through the server first, while the device-only button goes straight to
 * WipeAndQuit. Both paths meet there, and _isDeleted carries the outcome back to the closing
 * handler and to the result of Show.
 */
#include "Features/Shell/Settings/DeleteMyDataPopupController.h"

#include "Features/Common/Popups/PopupService.h"
#include "Features/Shell/Settings/DeleteMyDataSettingsPopup.h"
#include "Features/Shell/Settings/PlayerDataStores.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Consent/ConsentCleanerService.h"
#include "Platform/Application.h"

namespace Tilvane {

using Stage = DeleteMyDataSettingsPopup::Stage;

Engine::Task<bool> DeleteMyDataPopupController::Show() {
  // The controller outlives a visit, so the result of an earlier one is cleared.
  _isDeleted = false;
  Engine::Connection confirmed, deviceOnly, closed;
  co_await _popups.Show<DeleteMyDataSettingsPopup>(
      {.address = "SettingsDeleteMyData", .location = ScreenLocation::SecondLayerContainer, .sound = {}},
      [&](DeleteMyDataSettingsPopup& view) {
        // The request runs in the work of the view's own object, since the handler itself can't
        // await.
        confirmed = view.DeleteDataButtonClick.Subscribe(
            [this, &view] { view.Object().Work().Start(OnDeleteDataClick(view)); });
        deviceOnly = view.DeviceOnlyButtonClick.Subscribe([this, &view] { WipeAndQuit(view); });
        // Nothing is saved after a wipe, so the game must not be played on.
        closed = view.Answered.Subscribe([this] {
          if (_isDeleted) _application.Quit();
        });
      });
  co_return _isDeleted;
}

Engine::Task<> DeleteMyDataPopupController::OnDeleteDataClick(DeleteMyDataSettingsPopup& view) {
  // Without a server there is nothing to ask, and the device is wiped at once.
  if (_requestBuilder.HasServer()) {
    view.SetStage(Stage::WaitingForServer);
    // Only Canceled stops here, with the device data still in place for another try. Any other
    // status goes on to the wipe.
    if (co_await _consentCleaner.CleanGdprData() == Velmora::GdprStatus::Canceled) {
      view.SetStage(Stage::ServerFailed);
      co_return;
    }
  }
  WipeAndQuit(view);
}

void DeleteMyDataPopupController::WipeAndQuit(DeleteMyDataSettingsPopup& view) {
  const bool isAllGone = _stores.ClearAll();
  // Set after a partial wipe too, so that closing the popup then quits the game.
  _isDeleted = true;
  view.SetStage(isAllGone ? Stage::Deleted : Stage::PartlyDeleted);
  // A failure stays on the screen until the player has closed it.
  if (isAllGone) _application.Quit();
}

}  // namespace Tilvane
