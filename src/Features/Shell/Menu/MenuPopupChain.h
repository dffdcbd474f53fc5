#pragma once

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/PopupAnalytics.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/LevelsChange/LevelsChangeService.h"
#include "Features/Economy/NoAdsRenewal/NoAdsController.h"
#include "Features/Meta/Books/BooksFacade.h"
#include "Features/Meta/ChestQuest/ChestQuestPresenter.h"
#include "Features/Modes/Daily/DailyAnalytics.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Modes/PictureLevels/PictureLevelService.h"
#include "Features/Shell/Menu/MenuActions.h"
#include "Features/Shell/Menu/MenuChestQuest.h"
#include "Features/Shell/Menu/MenuVisit.h"

namespace Tilvane {

// The popups that greet the player, one after another. A feature adds a struct of its services, its step and
// a row in CheckShowingPopups.
class MenuPopupChain {
 public:
  struct DailyGift {
    CurrencyService& coins;
    InLevelAnalyticsSender& analytics;
  };
  struct DailyPuzzles {
    DailyChallengeManager& manager;
    DailyAnalytics& analytics;
  };

  struct LevelChange {
    ILevelsChangeService& service;
    DeviceDataProvider& device;
  };

  MenuPopupChain(PopupService& popups, UserDataProvider& user, DailyGift& dailyGift, DailyPuzzles& daily,
                 BooksFacade& books, MenuEvents& events, PictureLevelServiceProxy& pictureLevels,
                 NoAdsController& noAds, std::unique_ptr<MenuChestQuest> chestQuest, LevelChange& levelChange)
      : _popups(popups),
        _user(user),
        _dailyGift(dailyGift),
        _daily(daily),
        _books(books),
        _events(events),
        _pictureLevels(pictureLevels),
        _noAds(noAds),
        _chestQuest(std::move(chestQuest)),
        _levelChange(levelChange) {}

  // Once per visit. A step that fails is logged, and the next one runs.
  Engine::Task<> CheckShowingPopups(MenuVisit& visit);

 private:
  // The steps. Each returns at once when it has nothing to show, and otherwise when its popup has closed.
  Engine::Task<> ShowUpdatePrompt(MenuVisit& visit);
  Engine::Task<> OpenCurrencyDailyPopup(MenuVisit& visit);
  Engine::Task<> OpenLibraryStartPopUp(MenuVisit& visit);
  Engine::Task<> ProcessEventReward(MenuVisit&);
  Engine::Task<> CheckShowingEventPopups(MenuVisit& visit);
  Engine::Task<> OpenDailyPopup(MenuVisit& visit);
  Engine::Task<> TryShowPictureLevelStartPopUp(MenuVisit& visit);
  Engine::Task<> CheckNoAdsExpiration(MenuVisit&) { return _noAds.CheckForExpiration(); }
  Engine::Task<> TryShowRacePopupFlowAsync(MenuVisit& visit) {
    return visit.race.TryShowRacePopupFlowAsync(visit);
  }
  Engine::Task<> TryShowChestQuestPopups(MenuVisit& visit) {
    if (!visit.race.HoldsBackChestQuest()) co_await _chestQuest->TryShowChestQuestPopups(visit);
  }
  Engine::Task<> TryShowLevelChangePopup(MenuVisit&);
  Engine::Task<> TryShowLeagueResultScreen(MenuVisit& visit) {
    if (!visit.race.HasReportedNoConnection()) co_await visit.actions.TryShowLeagueResultScreen();
  }

  void EndChain() { _isEnded = true; }  // no further step runs on this visit
  PopupEvent EventOf(std::string popupName) const;
  bool PayDailyGift();

  PopupService& _popups;
  UserDataProvider& _user;
  DailyGift& _dailyGift;
  DailyPuzzles& _daily;
  BooksFacade& _books;
  MenuEvents& _events;
  PictureLevelServiceProxy& _pictureLevels;
  NoAdsController& _noAds;
  std::unique_ptr<MenuChestQuest> _chestQuest;
  LevelChange& _levelChange;
  bool _isEnded = false;
};

}  // namespace Tilvane
