/*
 * Keeps one loaded popup hidden between shows and forwards its clicks. Each show subscribes to the
 * buttons afresh; a click starts the fade-out and then raises the matching event, and Closed
 * follows once the popup is hidden.
 */
#include "Features/Common/Popups/GenericPopupController.h"

#include <stdexcept>

namespace Tilvane {

Engine::Task<> GenericPopupController::Initialize(std::string key) {
  _genericPopup =
      co_await _screenService->LoadScreenAssetAsync<GenericPopup>(key, ScreenLocation::PopupContainer);
  if (!_genericPopup) throw std::runtime_error("The popup \"" + key + "\" can't be loaded.");
  _genericPopup->ForceHide();
}

GenericPopup& GenericPopupController::Popup() const {
  if (!_genericPopup) throw std::logic_error("The generic popup is not loaded.");
  return *_genericPopup;
}

Engine::Task<> GenericPopupController::Show() {
  GenericPopup& popup = Popup();
  _clicks.clear();
  // The close button has no event of its own here, so listeners learn of it through Closed.
  HideOn(popup.CloseButtonClick, nullptr);
  HideOn(popup.YesButtonClick, &YesButtonClick);
  HideOn(popup.NoButtonClick, &NoButtonClick);
  co_await popup.ShowAsync();
}

void GenericPopupController::HideOn(Engine::Signal<>& click, Engine::Signal<>* event) {
  _clicks.push_back(click.Subscribe([this, event] {
    // In the view's scope, because a subscriber of Closed may destroy this controller.
    const auto alive = Popup().Object().Weak();
    Popup().Object().Work().Start(Hide());
    // `event` points into this controller, whose handle unloads the popup on destruction, so a
    // living popup shows that the pointer is still good.
    if (event && !alive.expired()) (*event)();
  }));
}

Engine::Task<> GenericPopupController::Hide() {
  // Dropped before the fade, so that a second click during it neither starts another hide nor
  // raises another event.
  _clicks.clear();
  co_await Popup().Hide();  // ends cancelled when this controller is destroyed meanwhile
  Closed();
}

}  // namespace Tilvane
