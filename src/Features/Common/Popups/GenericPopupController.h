#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Features/Common/Popups/GenericPopup.h"
#include "Features/Common/Screens/ScreenService.h"

namespace Tilvane {

// One message popup: get a controller from IFactory, Initialize, set the texts, Show, then wait for a button
// or subscribe. Any button hides the popup. Destroying the controller, also from one of its events, unloads
// it.
class IGenericPopupController {
 public:
  virtual ~IGenericPopupController() = default;

  Engine::Signal<> YesButtonClick, NoButtonClick;  // raised when the popup has begun to fade out
  Engine::Signal<> Closed;                         // raised when it is hidden; it can be shown again

  // Loads the popup hidden. Throws when it can't be loaded, and so do the other operations until it is.
  virtual Engine::Task<> Initialize(std::string key) = 0;

  virtual void SetHeaderText(std::string headerText) = 0;  // shown unchanged
  virtual void SetDescription(std::string key) = 0;
  virtual void SetButtonText(std::string key) = 0;

  virtual Engine::Task<> Show() = 0;  // ends with the fade-in

  virtual Engine::Task<> WaitUntilCloseButtonClicked() = 0;
  virtual Engine::Task<> WaitUntilYesButtonClicked() = 0;
  virtual Engine::Task<> WaitUntilNoButtonClicked() = 0;
};

class GenericPopupController : public IGenericPopupController {
 public:
  explicit GenericPopupController(std::unique_ptr<IScreenService> screenService)
      : _screenService(std::move(screenService)) {}

  Engine::Task<> Initialize(std::string key) override;
  void SetHeaderText(std::string headerText) override { Popup().SetHeaderText(std::move(headerText)); }
  void SetDescription(std::string key) override { Popup().SetDescriptionText(std::move(key)); }
  void SetButtonText(std::string key) override { Popup().SetButtonText(std::move(key)); }
  Engine::Task<> Show() override;
  Engine::Task<> WaitUntilCloseButtonClicked() override { return Popup().WaitUntilCloseButtonClicked(); }
  Engine::Task<> WaitUntilYesButtonClicked() override { return Popup().WaitUntilYesButtonClicked(); }
  Engine::Task<> WaitUntilNoButtonClicked() override { return Popup().WaitUntilNoButtonClicked(); }

 private:
  GenericPopup& Popup() const;
  void HideOn(Engine::Signal<>& click, Engine::Signal<>* event);
  Engine::Task<> Hide();

  std::unique_ptr<IScreenService> _screenService;
  ScreenHandle<GenericPopup> _genericPopup;
  std::vector<Engine::Connection> _clicks;
};

}  // namespace Tilvane
