#pragma once

#include <memory>
#include <string>

#include "Engine/Async/TaskScope.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Popups/NoInternetConnectionPopup.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/League/LeagueAnalytics.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

class LeaguePersistent;
class LeagueResultView;
class LeagueScreenView;

// One visit to the league: the waiting results and their prizes, then the board, on the first visit with the
// tutorial. Whatever it has opened goes with it.
class LeagueScreen {
 public:
  LeagueScreen(LeaguePersistent& persistent, const LeagueAnalytics& analytics, CurrencyService& currency,
               const LeagueDataConfigProvider& config, const Velmora::IInternetReachabilityProvider& internet,
               PopupService& popups, NoInternetConnectionPopup& noInternet,
               std::unique_ptr<IScreenService> screens)
      : _persistent(persistent),
        _analytics(analytics),
        _currency(currency),
        _config(config),
        _internet(internet),
        _popups(popups),
        _noInternet(noInternet),
        _screens(std::move(screens)) {}

  // Ends when the player has left. Throws when there is no board to show.
  Engine::Task<> ShowScreen(std::string placement);

 private:
  Engine::Task<> ShowResultScreen();
  int CoinsFor(LeagueId league) const;
  Engine::Task<> FlyCoinsOnContinue(LeagueResultView& view, int coins);
  Engine::Task<> ShowLeagueScreen(LeagueScreenView& view);
  Engine::Task<> ShowTutorial(LeagueScreenView& view);

  LeaguePersistent& _persistent;
  const LeagueAnalytics& _analytics;
  CurrencyService& _currency;
  const LeagueDataConfigProvider& _config;
  const Velmora::IInternetReachabilityProvider& _internet;
  PopupService& _popups;
  NoInternetConnectionPopup& _noInternet;
  std::unique_ptr<IScreenService> _screens;
  std::string _placement;  // where the player came from; "league" once the info button was used
};

}  // namespace Tilvane
