#pragma once

#include "Engine/Async/Task.h"
#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

// Whether the configuration demands or suggests a newer version of the game, and the prompt that says so.
class MenuUpdateCheck {
 public:
  MenuUpdateCheck(const IConfigsProvider& configs, UserDataProvider& user, PopupService& popups,
                  const ForceUpdateAnalyticsSender& forceAnalytics, UIAnalyticsSender& uiAnalytics)
      : _configs(configs),
        _user(user),
        _popups(popups),
        _forceAnalytics(forceAnalytics),
        _uiAnalytics(uiAnalytics) {}

  // Decides afresh and sends the events of the prompts that are due. A soft prompt's interval starts here.
  void CheckForceAndSoftUpdates();

  bool IsForceUpdateRequired() const { return _isForceUpdateRequired; }
  bool IsAnyUpdateRequired() const { return _isForceUpdateRequired || _isSoftUpdateRequired; }

  // Shows the prompt that is due, if any, and ends when it is closed. A forced one never is.
  Engine::Task<> InitializeForceUpdate();

 private:
  void SendAnalytics();

  const IConfigsProvider& _configs;
  UserDataProvider& _user;
  PopupService& _popups;
  const ForceUpdateAnalyticsSender& _forceAnalytics;
  UIAnalyticsSender& _uiAnalytics;
  bool _isForceUpdateRequired = false;
  bool _isSoftUpdateRequired = false;
};

}  // namespace Tilvane
