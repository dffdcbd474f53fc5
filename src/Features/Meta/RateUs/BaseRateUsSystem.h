#pragma once

#include "Engine/Async/TaskScope.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Level/AnalyticsLevelType.h"
#include "Features/Common/User/TriviaLevelProgress.h"
#include "Modules/Di/InstanceContainer.h"

namespace Velmora {
class IInternetReachabilityProvider;
class ILogger;
}  // namespace Velmora

namespace Tilvane {

class DeviceDataProvider;
class IScreenService;
class LevelAnalyticsSender;
class RateUsDialog;
class UserDataProvider;

// Asks whether the player likes the game, once at each configured number of won levels. "No" is final; after
// a "yes" the store's own dialog takes the place of the question.
class BaseRateUsSystem {
 public:
  static constexpr const char* DialogAssetKey = "RateUsDialog";

  struct Services {
    UserDataProvider& user;
    DeviceDataProvider& device;
    const RateUsSettingsProvider& remote;
    Velmora::ILogger& logger;
    Velmora::IInstanceContainer<RateUsDialog>& openDialog;
    LevelAnalyticsSender& analytics;
    const ITriviaLevelProgress& trivia;
    const Velmora::IInternetReachabilityProvider& network;
  };

  BaseRateUsSystem(Services& services, std::unique_ptr<IScreenService> screens);
  virtual ~BaseRateUsSystem();

  // Call it after a won level, with the number of the next. It ends when the player has answered. True means
  // that the prompt was due, so the caller shows no offer or ad after this win.
  Engine::Task<bool> TryToDisplayDialog(int levelNum, int randomLevelNum, AnalyticsLevelType levelType);

  Engine::Signal<> OnShowRateUs;       // before the dialog is loaded
  Engine::Signal<bool> OnRateUsShown;  // with every answer

 private:
  // Starts the store's review flow without waiting for it.
  virtual void DisplayNativeRateUs() = 0;

  Engine::Task<bool> Ask(int threshold);
  void OnRateUs(bool rate);

  Services& _services;
  std::unique_ptr<IScreenService> _screens;
  AnalyticsLevelType _levelType{};  // these three describe the last call, for its analytics
  int _levelNum = 0, _randomLevelNum = 0;
};

}  // namespace Tilvane
