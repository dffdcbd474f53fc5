/*
 * Turns the menu's signals into coroutines that open a popup or a page, or ask the notifier for
 * another root state. Clicks that start something go through the visit's StartAction, which drops
 * them while another action runs. Standard and picture levels start in the same order: wait for
 * the content, settle the saved progress, try an interstitial, then request the game with a
 * payload. The chest quest and streak actions await their popup first and may go on to a level
 * within the same action.
 */
#include "Features/Shell/Menu/MenuActions.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/Logging/Logger.h"
#include "Modules/Tools/ScopedBlock.h"

namespace Tilvane {

// Drops the earlier connections first, so that a second call doesn't make one click run two
// handlers. The handlers keep this object and the visit by reference, so Unsubscribe has to run
// before either is gone.
void MenuActions::Subscribe(MenuVisit& visit) {
  Unsubscribe();
  MainMenuScreen& screen = visit.screen;

  // A row holds a function that makes a coroutine, not the coroutine itself, because a task runs
  // once and each click needs a new one. The shop has two rows: its own button and the coin
  // overlay.
  const std::pair<Engine::Signal<>&, std::function<Engine::Task<>()>> buttons[] = {
      {screen.StartLevelClick, [this] { return StartLevelAsync(); }},
      {screen.SettingsButtonClick, [this, &visit] { return OpenSettings(visit); }},
      {screen.ShopButtonClick, [this, &visit] { return OnShopButtonClick(visit); }},
      {_shop.coins.OverlayService().Clicked, [this, &visit] { return OnShopButtonClick(visit); }},
      {screen.DailyOpenClick, [this] { return OnDailyOpenClick(); }},
      {screen.LeagueButtonClick, [this] { return OnLeagueButtonClick(); }},
      {screen.ChestQuestButtonClick, [this, &visit] { return OnChestQuestButtonClick(visit); }},
      {screen.StreakButtonClick, [this, &visit] { return OnStreakWidgetButtonClick(visit); }},
      {screen.LibraryButtonClick, [this] { return OnLibraryOpenClick(); }},
      {screen.RewardsGalleryButtonClick, [this] { return OnRewardsGalleryOpenClick(); }},
      {screen.RaceButtonClick, [&visit] { return visit.race.OnRaceButtonClicked(visit); }},
      {screen.PictureLevelWidgetButtonClick, [this] { return StartPictureLevelAsync(); }},
  };
  // The action is captured by value, since the table is gone when this method returns.
  for (const auto& [clicked, action] : buttons)
    _connections.push_back(clicked.Subscribe([&visit, action] { visit.flows.StartAction(action()); }));
  // Runs directly instead of through StartAction, which would drop the refresh of the button while
  // an action is running.
  _connections.push_back(
      _league.LeagueScreenClosed.Subscribe([this, &visit] { OnLeagueScreenClosed(visit); }));
  // This signal and the next carry an argument, so they don't fit the table. OnEventsOpenClick
  // takes the placement by value, as its coroutine can outlive the signal's argument.
  _connections.push_back(screen.EventsOpenClick.Subscribe([this, &visit](const std::string& placement) {
    visit.flows.StartAction(_events.OnEventsOpenClick(visit, placement));
  }));
  _connections.push_back(screen.GenericButtonClick.Subscribe(
      [this, &visit](GenericGameModesType mode) { OnStartGenericFeatureClickHandler(visit, mode); }));
}

// CanStart accepts Trivia without looking it up here, so the Trivia row must stay for as long as
// that test does. Another mode becomes startable as soon as it gets a row.
const std::map<GenericGameModesType, MenuActions::ExtraMode>& MenuActions::ExtraModes() {
  static const std::map<GenericGameModesType, ExtraMode> modes = {
      {GenericGameModesType::Trivia, &MenuActions::StartTriviaAsync},
      {GenericGameModesType::Picture, &MenuActions::StartPictureLevelAsync},
  };
  return modes;
}

bool MenuActions::CanStart(GenericGameModesType mode) const {
  // Picture passes because it has a row, and a mode without one fails. Trivia depends on the
  // language instead: it passes only when there are levels for the current locale.
  if (mode != GenericGameModesType::Trivia) return ExtraModes().contains(mode);
  return _levelStart.triviaLevels.HasLocale(LocalizationGlobal::CurrentLocaleUpper());
}

void MenuActions::OnStartGenericFeatureClickHandler(MenuVisit& visit, GenericGameModesType mode) {
  // The check also protects at(), which throws for a mode that has no row.
  if (CanStart(mode)) {
    visit.flows.StartAction((this->*ExtraModes().at(mode))());
  } else {
    // Reached by a mode without a row, or by Trivia in a locale without levels. The click then
    // leaves only this log entry.
    Logger().Debug("OnStartGenericFeatureClickHandler - genericModeType:{0}", Engine::NameOf(mode));
  }
}

Engine::Task<> MenuActions::OpenSettings(MenuVisit& visit) {
  ISettingsController& settings = visit.settings;
  {
    // The inner scope sets how long the counter is hidden: until the page has closed, but no
    // longer than that, so the block is gone before the menu is set up again.
    const auto hiddenCounter =
        Velmora::ScopedBlock(_shop.coins.OverlayService().VisibilityBlocker, &settings);
    const SettingsResult result = co_await settings.Open();
    if (result == SettingsResult::Reload) _notifier.RequestReloadMainMenu();
    if (result == SettingsResult::UserDeletion) _notifier.RequestUserDeletion();
    // The page stays until the next screen covers it: some texts of the menu below are in the new language,
    // and others are not.
    co_await _notifier.EndOfTransition();
    co_await settings.Close();
  }
  // Has to follow the page, because a changed setting can affect what the menu shows.
  visit.setupMenuState();
  co_await visit.updates.InitializeForceUpdate();
}

Engine::Task<> MenuActions::OnShopButtonClick(MenuVisit& visit) {
  // With a forced update pending, the click ends before a shop view is requested.
  if (visit.updates.IsForceUpdateRequired()) co_return;
  co_await _shop.service.RequestShopView(AnalyticsConstants::MainKey, LevelType::Default);
  // The status is read only after the shop view has returned, so the button shows the state after
  // the visit and not before it.
  visit.screen.InitializeShopButton(_shop.features.GetFeatureStatus(FeatureType::Shop));
}

// Not a coroutine itself: it passes on the service's task for the caller to await.
Engine::Task<> MenuActions::OnLeagueButtonClick() {
  return _league.ShowLeagueScreen(AnalyticsConstants::MainKey);
}

Engine::Task<> MenuActions::TryShowLeagueResultScreen() {
  if (_league.IsActive() && _league.IsResultPositiveToShowOnMainScreen()) co_await OnLeagueButtonClick();
}

void MenuActions::OnLeagueScreenClosed(MenuVisit& visit) {
  visit.screen.InitializeLeagueButton(_shop.features.GetFeatureStatus(FeatureType::League));
}

Engine::Task<> MenuActions::OnChestQuestButtonClick(MenuVisit& visit) {
  const bool wantsToPlay = co_await _widgets.chestQuestPopups.OpenFromWidget(visit.screen);
  // Refreshed whatever the player chose, and before a level can start.
  visit.screen.InitializeChestQuestButton(_widgets.chestQuest.WidgetData());
  // Awaited rather than passed to StartAction, because this code already runs as an action and
  // StartAction would drop a second one.
  if (wantsToPlay && !visit.updates.IsForceUpdateRequired()) co_await StartLevelAsync();
}

Engine::Task<> MenuActions::OnStreakWidgetButtonClick(MenuVisit& visit) {
  const bool wantsToPlay = co_await _widgets.streak.HandleWidgetClickAsync(_user.LevelNumInMap());
  if (wantsToPlay && !visit.updates.IsForceUpdateRequired()) co_await StartLevelAsync();
}

// Reads the level number once, before the wait, so that the availability check, the level data and
// the payload all mean the same level.
Engine::Task<> MenuActions::StartLevelAsync() {
  const int number = _user.LevelNumInMap();
  // On false the action ends here, with no attempts reset and no game requested.
  if (!co_await _levelStart.availability.WaitUntilLevelIsAvailableWithPopup({LevelType::Default, number})) {
    co_return;
  }
  // The attempts are those of the selected level, which may be another mode's.
  _user.SelectDefaultLevelData();
  const bool hasProgress = _levelStart.loader.HasLevelProgressDefault();
  // Attempts survive when a saved game is resumed and are cleared for a fresh start.
  if (!hasProgress) _user.ResetLevelAttempts();
  TryShowInterstitial();

  const LevelInfo level = _levelStart.levels.GetLevelData(number);
  _notifier.RequestCoreGame(WithStartEvent({.levelNumber = number,
                                            .hasLevelProgress = hasProgress,
                                            .isPictureLevel = level.pictureLevel,
                                            .isTextLevel = level.textLevel}));
}

// Has nothing to await. The co_return makes it a coroutine, so that it returns a task like the
// other rows of the button table.
Engine::Task<> MenuActions::OnDailyOpenClick() {
  _notifier.RequestDaily();
  co_return;
}

Engine::Task<> MenuActions::OnLibraryOpenClick() {
  _notifier.RequestLibrary();
  co_return;
}

// Follows the steps of StartLevelAsync, but takes the number and the progress from the picture
// level service and leaves the selected default level alone.
Engine::Task<> MenuActions::StartPictureLevelAsync() {
  const int number = _pictureLevels->LevelId();
  if (!co_await _levelStart.availability.WaitUntilLevelIsAvailableWithPopup({LevelType::Picture, number})) {
    co_return;
  }
  const bool hasProgress = _pictureLevels->HasLevelProgress();
  if (!hasProgress) _pictureLevels->ResetLevelProgress();
  TryShowInterstitial();
  _notifier.RequestPictureLevelGame(WithStartEvent({.levelNumber = number,
                                                    .levelType = LevelType::Picture,
                                                    .hasLevelProgress = hasProgress,
                                                    .isPictureLevel = true}));
}

// Doesn't wait for content: it is reached only through ExtraModes, after CanStart has found levels
// for the locale.
Engine::Task<> MenuActions::StartTriviaAsync() {
  const int levelOrder = _levelStart.triviaProgress.TotalLevelProgress();
  // The id is one below the order: a total progress of 5 gives the id "4" and the order 5.
  _levelStart.interstitials.TryStart({.placement = AnalyticsConstants::MainKey,
                                      .levelId = std::to_string(levelOrder - 1),
                                      .levelType = AnalyticsConstants::TriviaKey,
                                      .levelOrder = levelOrder});
  _notifier.RequestTriviaMode();
  co_return;
}

Engine::Task<> MenuActions::OnRewardsGalleryOpenClick() {
  _notifier.RequestRewardsGallery();
  _uiAnalytics.SendScreenShowEvent(
      {.name = AnalyticsConstants::RewardGalleryKey, .placement = AnalyticsConstants::MainKey});
  co_return;
}

// Sets the status before the tracker receives the payload, so the start event can use it. The
// caller must already have filled in hasLevelProgress: true gives Continue, false gives New.
CoreStatePayload MenuActions::WithStartEvent(CoreStatePayload payload) const {
  payload.analyticLevelStatus =
      payload.hasLevelProgress ? AnalyticLevelStatus::Continue : AnalyticLevelStatus::New;
  return _levelStart.tracker.WithStartEvent(std::move(payload), LevelStartPlacement::Main);
}

void MenuActions::TryShowInterstitial() {
  _levelStart.interstitials.TryStart({.placement = AnalyticsConstants::MainKey,
                                      .levelId = _user.DefaultLevelUniqId(),
                                      .levelType = AnalyticsConstants::AnalyticLevelTypeStandardKey,
                                      .levelOrder = _user.LevelNum()});
}

}  // namespace Tilvane
