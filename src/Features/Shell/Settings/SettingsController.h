/*
 * Declares the controller that owns the state machine and the screen service of the settings, and
 * shares the page registry, the notifier and the popup service with the states and pages.
 */
#pragma once

#include <memory>
#include <vector>

#include "Engine/Async/Completion.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Shell/Settings/ISettingsController.h"
#include "Features/Shell/Settings/SettingsChangeNotifier.h"
#include "Features/Shell/Settings/SettingsPopupService.h"
#include "Features/Shell/Settings/SettingsScreens.h"
#include "Modules/StateMachine/StateMachine.h"

namespace Tilvane {

// Loads the pages and answers their requests: with another page, a popup or the end of the visit.
class SettingsController : public ISettingsController {
 public:
  using Machine = Velmora::StateMachine<SettingsStateMachineTrigger>;

  // Takes over the machine and the screen service. The references must outlive the controller.
  SettingsController(std::unique_ptr<Machine> machine, std::unique_ptr<IScreenService> screenService,
                     SettingsScreens& screens, SettingsChangeNotifier& notifier,
                     SettingsPopupService& popupService)
      : _screenService(std::move(screenService)),
        _screens(screens),
        _notifier(notifier),
        _popupService(popupService),
        _settingsStateMachine(std::move(machine)) {}

  Engine::Task<> Initialize() override;
  // The main page alone decides, as a visit starts there. Any other page may be missing.
  bool IsAvailable() const override { return _screens.Has(SettingsStateMachineTrigger::Main); }
  Engine::Task<SettingsResult> Open() override;
  Engine::Task<> Close() override;

 private:
  void InitializeStateMachine();
  Engine::Task<> PrepareScreen(SettingsStateMachineTrigger page, std::string address);
  std::vector<Engine::Connection> SubscribeOnChange();
  Engine::Task<> OpenPopup(SettingsPopupType type);

  std::unique_ptr<IScreenService> _screenService;
  SettingsScreens& _screens;
  SettingsChangeNotifier& _notifier;
  SettingsPopupService& _popupService;
  // Members are destroyed in reverse order: the machine goes before these attachments, and the
  // screen service that loaded the pages goes last.
  std::vector<Velmora::Disposable> _published;
  std::unique_ptr<Machine> _settingsStateMachine;
  // Replaced by each Open, and set by a close, a reload or a finished deletion.
  Engine::Completion<SettingsResult> _result;
  // Two scopes, so that Close can cancel an open popup without cancelling a page change.
  Engine::TaskScope _popups, _transitions;
};

}  // namespace Tilvane
