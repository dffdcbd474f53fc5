/*
 * Gives the menu's buttons their behaviour and offers some of the same actions to popups. The
 * services come in as references, partly grouped into structs, and the object owns only its signal
 * connections. Subscribe ties it to one visit and Unsubscribe cuts that tie. The private
 * coroutines are reached through the connected signals or from other actions, while the public
 * ones can also be started from outside.
 */
#pragma once

#include <map>
#include <vector>

#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/ContentAvailability/ContentAvailabilityService.h"
#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"
#include "Features/Common/Level/LevelsConverterHandler.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/TriviaLevelProgress.h"
#include "Features/Economy/Ads/Interstitials.h"
#include "Features/Economy/Shop/IShopService.h"
#include "Features/Meta/ChestQuest/ChestQuestPresenter.h"
#include "Features/Meta/ChestQuest/ChestQuestService.h"
#include "Features/Meta/League/LeagueService.h"
#include "Features/Meta/Streak/StreakFacade.h"
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"
#include "Features/Modes/PictureLevels/PictureLevelService.h"
#include "Features/Modes/Trivia/Content/TriviaLevelContainer.h"
#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"
#include "Features/Shell/Menu/MenuEvents.h"
#include "Features/Shell/Menu/MenuVisit.h"

namespace Tilvane {

// What the menu's buttons do. A feature adds a struct of its services, its action and a row in Subscribe.
class MenuActions {
 public:
  // What the level starters share. CanStart reads the trivia levels from here as well.
  struct LevelStart {
    IContentAvailabilityService& availability;
    ILevelsConverterHandler& levels;
    LevelLoaderProvider& loader;
    LevelAnalyticsTracker& tracker;
    Interstitials& interstitials;
    // Read only: it supplies the level order for the interstitial before trivia.
    const ITriviaLevelProgress& triviaProgress;
    const Trivia::TriviaLevelContainer& triviaLevels;
  };
  struct Widgets {
    // Supplies the data for the button, while the presenter below opens the popups.
    ChestQuestService& chestQuest;
    ChestQuestPresenter& chestQuestPopups;
    StreakFacade& streak;
  };
  struct Shop {
    IShopService& service;
    // Also gives the status of the league button, so it serves more than the shop.
    FeatureStatusProvider& features;
    // Its overlay holds the coin counter, which opens the shop on a click and is hidden while the
    // settings page is open.
    CurrencyService& coins;
  };

  // Stores references throughout. The LevelStart, Widgets and Shop structs must therefore outlive
  // this object themselves, so a temporary struct won't do.
  MenuActions(ChangeRootStateNotifier& notifier, UserDataProvider& user, MenuEvents& events,
              UIAnalyticsSender& uiAnalytics, LeagueService& league, LevelStart& levelStart, Widgets& widgets,
              Shop& shop, PictureLevelServiceProxy& pictureLevels)
      : _notifier(notifier),
        _user(user),
        _events(events),
        _uiAnalytics(uiAnalytics),
        _league(league),
        _levelStart(levelStart),
        _widgets(widgets),
        _shop(shop),
        _pictureLevels(pictureLevels) {}

  void Subscribe(MenuVisit& visit);
  // Destroying the connections stops new clicks only. An action that is already running goes on
  // until MenuFlows::Cancel ends it.
  void Unsubscribe() { _connections.clear(); }

  // The extra-mode button is shown only for such a mode.
  bool CanStart(GenericGameModesType mode) const;

  // Popups that offer to play pass these to MenuFlows::StartAction, or await them within an action.
  Engine::Task<> StartLevelAsync();
  Engine::Task<> OnLibraryOpenClick();
  Engine::Task<> OnDailyOpenClick();
  Engine::Task<> TryShowLeagueResultScreen();  // only a promotion opens the league by itself
  // Serves two ways in: the picture widget's button and the Picture row of ExtraModes.
  Engine::Task<> StartPictureLevelAsync();

 private:
  using ExtraMode = Engine::Task<> (MenuActions::*)();
  // The rows are pointers to members without parameters, so the action of an extra mode can't
  // receive the visit.
  static const std::map<GenericGameModesType, ExtraMode>& ExtraModes();

  Engine::Task<> OpenSettings(MenuVisit& visit);
  Engine::Task<> OnShopButtonClick(MenuVisit& visit);
  Engine::Task<> StartTriviaAsync();
  Engine::Task<> OnLeagueButtonClick();
  void OnLeagueScreenClosed(MenuVisit& visit);
  Engine::Task<> OnChestQuestButtonClick(MenuVisit& visit);
  Engine::Task<> OnStreakWidgetButtonClick(MenuVisit& visit);
  void OnStartGenericFeatureClickHandler(MenuVisit& visit, GenericGameModesType mode);
  Engine::Task<> OnRewardsGalleryOpenClick();
  // Takes the payload by value, completes it and returns it, so a caller can build it in place.
  CoreStatePayload WithStartEvent(CoreStatePayload payload) const;
  void TryShowInterstitial();

  ChangeRootStateNotifier& _notifier;
  UserDataProvider& _user;
  MenuEvents& _events;
  UIAnalyticsSender& _uiAnalytics;
  LeagueService& _league;
  LevelStart& _levelStart;
  Widgets& _widgets;
  Shop& _shop;
  PictureLevelServiceProxy& _pictureLevels;
  // Refilled by each Subscribe. The handlers behind these connections refer to the visit they were
  // made for.
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane
