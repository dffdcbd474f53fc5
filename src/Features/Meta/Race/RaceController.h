#pragma once

#include <memory>

#include "Engine/Core/Holds.h"
#include "Features/Common/Popups/NoInternetConnectionPopup.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Meta/Race/RaceScreenPresenter.h"
#include "Features/Puzzle/Keys/ChestQuestService.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

// Brings the race to the player. The menu and the win screen each have a controller of their own. It runs one
// flow at a time: a call during another one ends at once. Destroying a flow's task closes its screens.
class RaceControllerRemake {
 public:
  // A finished race is never followed by another at once: the next one needs a new window.
  static constexpr bool ShouldRunNewRace = false;

  RaceControllerRemake(RaceServiceProxy& race, IChestQuestService& chestQuest, RaceAnalyticsTracker& tracker,
                       PopupService& popups, NoInternetConnectionPopup& noInternet,
                       Velmora::IInternetReachabilityProvider& internet,
                       std::unique_ptr<RaceScreenPresenter> presenter)
      : _race(race),
        _chestQuest(chestQuest),
        _tracker(tracker),
        _popups(popups),
        _noInternet(noInternet),
        _internet(internet),
        _presenter(std::move(presenter)) {}

  // An active chest quest holds back the offer of a race, but not the end of one. Ask before the flow below.
  bool IsHeldBackByChestQuest() const;

  // Starts the race that is on offer, or shows the end of a finished one. False when there was nothing to
  // show or the flow has failed, which is logged.
  Engine::Task<bool> TryRunInitializeRaceFlowAsync(RaceFlowContext context);

  // The race screen, or without a network the popup that says so. Ends when it is closed.
  Engine::Task<> OpenRacePopupWithInternetCheckAsync(RaceFlowContext context);

  // Whether the player knows that there is no network. What follows by itself needn't say it again.
  bool HasReportedNoConnection() const { return _hasReportedNoConnection && !_internet.IsReachable(); }

 private:
  Engine::Task<> OpenRaceScreen(const RaceFlowContext& context);
  Engine::Task<> RunStartRaceFlowAsync(const RaceFlowContext& context);
  Engine::Task<> RunRaceStartPopupFlowAsync(const RaceFlowContext& context);
  Engine::Task<> OpenNoInternetConnectionPopup();

  RaceServiceProxy& _race;
  IChestQuestService& _chestQuest;
  RaceAnalyticsTracker& _tracker;
  PopupService& _popups;
  NoInternetConnectionPopup& _noInternet;
  Velmora::IInternetReachabilityProvider& _internet;
  std::unique_ptr<RaceScreenPresenter> _presenter;
  Engine::Holds _flows;
  bool _hasReportedNoConnection = false;
};

}  // namespace Tilvane
