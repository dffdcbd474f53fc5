#pragma once

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Support/Player.h"

namespace Tilvane {

// A player who is in the main menu, with the transition over.
class MenuPlayer : public Player {
 public:
  explicit MenuPlayer(PlayerSetup setup = {}) : Player(WithMenuFirst(std::move(setup))) { Settle(); }

  UserDataProvider& User() { return Get<UserDataProvider>(); }
  ChangeRootStateNotifier& Notifier() { return Get<ChangeRootStateNotifier>(); }

  // Long enough for a transition and the fade of a popup.
  void Settle() { Wait(0.6); }

  // Begins a new visit.
  void ReloadMenu() {
    Notifier().RequestReloadMainMenu();
    Wait(1);
    Settle();
  }

 private:
  static PlayerSetup WithMenuFirst(PlayerSetup setup) {
    setup.configure = [configure = std::move(setup.configure)](Config::RemoteConfigs& config) {
      config.application.skipMenuOnFirstLaunch = false;
      if (configure) configure(config);
    };
    return setup;
  }
};

}  // namespace Tilvane
