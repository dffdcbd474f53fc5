/*
 * Runs one visit to the main menu. OnEnter brings the features up to date, loads the screen and
 * the settings together, adds the level map, fills the screen and reveals it last. SetupMenuState
 * gathers the data from all the sources and is also handed to the visit as a callback, so the menu
 * can be refilled while it is open. OnExit stops the running flows and gives up what the visit
 * holds before it unloads the screen.
 */
#include "Features/Shell/Menu/MainMenuState.h"

#include "Engine/Async/Combine.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"

namespace Tilvane {

namespace {

constexpr const char* MainMenuAssetKey = "MainMenuScreen";
constexpr const char* MainMenuBooksAssetKey = "MainMenuBooksScreen";

// Some categories are complete, but not all.
bool IsPartlySolved(const Record::LevelData& level) {
  // With 4 categories, 1 to 3 completed ones count as partly solved, while 0 and 4 don't.
  const int completed = level.CompletedTotalCategoryCount();
  return completed >= 1 && completed < level.CategoryCountWithExtra();
}

}  // namespace

MainMenuState::MainMenuState(Entry& entry, Sources& sources, std::unique_ptr<IScreenService> screenService,
                             std::unique_ptr<MenuUpdateCheck> updates, std::unique_ptr<MenuActions> actions,
                             std::unique_ptr<MenuPopupChain> popupChain, std::unique_ptr<MenuRace> race,
                             std::unique_ptr<MenuFlows> flows)
    : _entry(entry),
      _sources(sources),
      _screenService(std::move(screenService)),
      _updates(std::move(updates)),
      _actions(std::move(actions)),
      _popupChain(std::move(popupChain)),
      _race(std::move(race)),
      _flows(std::move(flows)) {}

Engine::Task<> MainMenuState::OnEnter() {
  _entry.segmentation.SetupSegmentation();
  // The quest, events and books are updated before the menu loads: the active book decides which
  // template is used, and GatherScreenData reads all three.
  _sources.chestQuest.CheckActiveQuestInSchedule();
  _sources.events.service.Activator.UpdateEvents();
  _sources.books.TryActivateNextBook();
  _settingsController = _entry.factory.Create<ISettingsController>();
  // The controller is created beforehand because InitializeMenu dereferences it for the visit.
  // SetupMenuState asks it whether the settings are available, so it has to wait for both tasks.
  co_await Engine::AllOf(_settingsController->Initialize(), InitializeMenu());
  // Needs the loaded screen, whose container takes the map.
  co_await _entry.levelMap->InitializeLevelMapView(_sources.user.LastLevelInMapNumber(),
                                                   _screen->Object().Get("lowerScreenContainer"));
  SetupMenuState();
  _entry.ads.ShowBanner();
  // Turned off only once the menu is filled and back on first thing in OnExit, so it is off just
  // while the menu is in use.
  _entry.timeout.Disable();
  // Started and not awaited, so the popups don't hold up the rest of the entry.
  _flows->Start(_popupChain->CheckShowingPopups(*_visit));
  // The start-up has just updated the content.
  if (!std::exchange(_entry.session.isFirstEnterDuringSession, false)) _entry.content.RequestContentUpdate();
  _entry.ads.InitLastADShowTime();
  // Comes last, so the player doesn't see a menu that is half filled or has no map.
  _screen->Object().SetAlpha(1);
}

Engine::Task<> MainMenuState::InitializeMenu() {
  const bool hasBook = _sources.books.HasActiveBookProgress() && _sources.books.IsBookActive();
  _screen = co_await _screenService->LoadScreenAssetAsync<MainMenuScreen>(
      hasBook ? MainMenuBooksAssetKey : MainMenuAssetKey, ScreenLocation::MainContainer);
  // The steps after this dereference the handle, so entering can't go on without a screen.
  if (!_screen) throw std::runtime_error("The main menu's screen can't be loaded.");
  // Kept in a member, since the screen stays attached until OnExit resets it.
  _published = _entry.screenContainer.Attach(*_screen);
  // Has to follow the load, as the visit refers to the screen; the actions and the popup chain
  // then work with this visit.
  _visit.emplace(*_screen, *_flows, *_actions, *_updates, *_settingsController, *_race,
                 [this] { SetupMenuState(); });
  _actions->Subscribe(*_visit);
  _sources.coins.OverlayService().ConnectToScreen(*_screen);
  _sources.coins.OverlayService().UpdateState();  // with coins whose flight never started
}

void MainMenuState::SetupMenuState() {
  // Both updates come before GatherScreenData, which reads the forced update and the feature
  // statuses.
  _updates->CheckForceAndSoftUpdates();
  _sources.features.RequestUpdateFeatureStatuses();
  const MainMenuData data = GatherScreenData();

  // The coin counter leads to the shop.
  _counterPermission = {};
  // The last permission has just been dropped, so a refill doesn't hold two, and a shop that is
  // now pending or disabled leaves the counter without one.
  if (data.shopStatus == FeatureStatus::Active || data.shopStatus == FeatureStatus::UpdateAvailable) {
    Velmora::BlockSystem& counter = _sources.coins.OverlayService().InteractivityBlocker;
    counter.Allow(this);
    // Captures the blocker by reference, as it belongs to the overlay service and outlives this
    // method.
    _counterPermission = Velmora::Disposable([this, &counter] { counter.Disallow(this); });
  }
  _screen->Initialize(data);
  _race->UpdateRaceButtonState(*_visit);
}

MainMenuData MainMenuState::GatherScreenData() const {
  const Config::RemoteConfigs& configs = _sources.configs.GetConfig().data.configs;
  MainMenuData data;
  data.isUpdateRequired = _updates->IsForceUpdateRequired();
  data.isSettingsAvailable = _settingsController->IsAvailable();
  data.playButton = _sources.playButton.CreatePlayButtonSetupContainer(
      IsPartlySolved(*_sources.user.UserData().defaultLevelData));
  const GenericGameModesData mode = _sources.gameModes.GetGenericFeatureData();
  // Otherwise the defaults stay, and with them the button stays hidden.
  if (_actions->CanStart(mode.genericGameModesType)) data.genericGameModes = mode;
  if (_sources.daily.IsDailyAvailable()) {
    const DailyRules daily = _sources.daily.Rules();
    data.dailyBanner = {.today = daily.today, .isCompleted = daily.IsDateCompleted(daily.today)};
  }
  data.shopStatus = _sources.features.GetFeatureStatus(FeatureType::Shop);
  data.isCurrencyEnabled = _sources.coins.IsEnabled();
  data.isRewardsGalleryAvailable = _sources.gallery->HasAnyRewards();
  data.isRewardsGalleryHighlighted = data.isRewardsGalleryAvailable && _sources.gallery->HasNewRewards();
  data.leagueStatus = _sources.features.GetFeatureStatus(FeatureType::League);
  // The feature opens on the level after the configured one: a value of 20 shows level 21. The
  // picture levels below count in the same way.
  data.leagueOpeningLevel = configs.leagueData.activateAfterLevel + 1;
  data.isLibraryAvailable = _sources.books.IsLibraryAvailable();
  data.isLibraryHighlighted = _sources.books.IsRewardAvailable();
  data.book = _sources.books.ActiveBook();
  data.eventsBanner = _sources.events.Banner();
  data.chestQuest = _sources.chestQuest.WidgetData();
  data.streak = _sources.streak.WidgetState();
  data.pictureLevels = {.isEnabled = _sources.pictureLevels->PictureModeEnabled(),
                        .isActive = _sources.pictureLevels->PictureModeActive(),
                        .openingLevel = configs.pictureLevelsData.activateAfterLevel + 1};
  return data;
}

Engine::Task<> MainMenuState::OnExit() {
  _entry.timeout.Enable();
  // The flows work with the visit and its screen, so they stop before anything is taken down.
  _flows->Cancel();
  _actions->Unsubscribe();
  _counterPermission = {};
  // Withdrawn before the unload, so the container doesn't offer a screen that has gone.
  _published = {};
  _screen.Unload();
  co_return;
}

}  // namespace Tilvane
