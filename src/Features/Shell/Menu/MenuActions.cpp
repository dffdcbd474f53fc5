#include "Features/Shell/Menu/MenuActions.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/Logging/Logger.h"
#include "Modules/Tools/ScopedBlock.h"

namespace Tilvane {

void MenuActions::Subscribe(MenuVisit& visit) {
  Unsubscribe();
  _visit = &visit;
  MainMenuScreen& screen = visit.screen;

  const std::pair<Engine::Signal<>&, Action> buttons[] = {
      {screen.StartLevelClick, &MenuActions::StartLevelAsync},
      {screen.SettingsButtonClick, &MenuActions::OpenSettings},
      {screen.ShopButtonClick, &MenuActions::OnShopButtonClick},
      {_shop.coins.OverlayService().Clicked, &MenuActions::OnShopButtonClick},
      {screen.DailyOpenClick, &MenuActions::OnDailyOpenClick},
      {screen.LeagueButtonClick, &MenuActions::OnLeagueButtonClick},
      {screen.ChestQuestButtonClick, &MenuActions::OnChestQuestButtonClick},
      {screen.StreakButtonClick, &MenuActions::OnStreakWidgetButtonClick},
      {screen.LibraryButtonClick, &MenuActions::OpenLibrary},
      {screen.RewardsGalleryButtonClick, &MenuActions::OnRewardsGalleryOpenClick},
      {screen.RaceButtonClick, &MenuActions::OnRaceButtonClicked},
      {screen.PictureLevelWidgetButtonClick, &MenuActions::StartPictureLevelAsync},
  };
  for (const auto& [clicked, action] : buttons) {
    _connections.push_back(
        clicked.Subscribe([this, action] { _visit->flows.StartAction((this->*action)()); }));
  }
  _connections.push_back(_league.LeagueScreenClosed.Subscribe([this] { OnLeagueScreenClosed(); }));
  _connections.push_back(screen.EventsOpenClick.Subscribe([this](const std::string& placement) {
    _visit->flows.StartAction(_events.OnEventsOpenClick(*_visit, placement));
  }));
  _connections.push_back(screen.GenericButtonClick.Subscribe(
      [this](GenericGameModesType mode) { OnStartGenericFeatureClickHandler(mode); }));
}

const std::map<GenericGameModesType, MenuActions::Action>& MenuActions::ExtraModes() {
  static const std::map<GenericGameModesType, Action> modes = {
      {GenericGameModesType::Trivia, &MenuActions::StartTriviaAsync},
      {GenericGameModesType::Picture, &MenuActions::StartPictureLevelAsync},
  };
  return modes;
}

bool MenuActions::CanStart(GenericGameModesType mode) const {
  if (mode != GenericGameModesType::Trivia) return ExtraModes().contains(mode);
  return _levelStart.triviaLevels.HasLocale(LocalizationGlobal::CurrentLocaleUpper());
}

void MenuActions::OnStartGenericFeatureClickHandler(GenericGameModesType mode) {
  if (CanStart(mode)) {
    _visit->flows.StartAction((this->*ExtraModes().at(mode))());
  } else {
    Logger().Debug("OnStartGenericFeatureClickHandler - genericModeType:{0}", Engine::NameOf(mode));
  }
}

Engine::Task<> MenuActions::OpenSettings() {
  SettingsResult result{};
  {
    ISettingsController& settings = _visit->settings;
    const auto hiddenCounter =
        Velmora::ScopedBlock(_shop.coins.OverlayService().VisibilityBlocker, &settings);
    result = co_await settings.Open();
  }
  if (result == SettingsResult::Reload) {
    _notifier.RequestReloadMainMenu();
  } else if (result == SettingsResult::UserDeletion) {
    _notifier.RequestUserDeletion();
  } else {
    _visit->setupMenuState();
    co_await _visit->updates.InitializeForceUpdate();
  }
}

Engine::Task<> MenuActions::OnShopButtonClick() {
  if (_visit->updates.IsForceUpdateRequired()) co_return;
  co_await _shop.service.RequestShopView(AnalyticsConstants::MainKey, LevelType::Default);
  _visit->screen.InitializeShopButton(_shop.features.GetFeatureStatus(FeatureType::Shop));
}

Engine::Task<> MenuActions::OnLeagueButtonClick() {
  return _league.ShowLeagueScreen(AnalyticsConstants::MainKey);
}

Engine::Task<> MenuActions::TryShowLeagueResultScreen() {
  if (_league.IsActive() && _league.IsResultPositiveToShowOnMainScreen()) co_await OnLeagueButtonClick();
}

void MenuActions::OnLeagueScreenClosed() {
  _visit->screen.InitializeLeagueButton(_shop.features.GetFeatureStatus(FeatureType::League));
}

Engine::Task<> MenuActions::OnChestQuestButtonClick() {
  const bool wantsToPlay = co_await _widgets.chestQuestPopups.OpenFromWidget(_visit->screen);
  _visit->screen.InitializeChestQuestButton(_widgets.chestQuest.WidgetData());
  if (wantsToPlay && !_visit->updates.IsForceUpdateRequired()) co_await StartLevelAsync();
}

Engine::Task<> MenuActions::OnStreakWidgetButtonClick() {
  const bool wantsToPlay = co_await _widgets.streak.HandleWidgetClickAsync(_user.LevelNumInMap());
  if (wantsToPlay && !_visit->updates.IsForceUpdateRequired()) co_await StartLevelAsync();
}

Engine::Task<> MenuActions::StartLevelAsync() {
  // The attempts and the ad's level id are those of the selected level, which may be another mode's.
  _user.SelectDefaultLevelData();
  const bool hasProgress = _levelStart.loader.HasLevelProgressDefault();
  if (!hasProgress) _user.ResetLevelAttempts();
  TryShowInterstitial();

  const int number = _user.LevelNumInMap();
  const LevelInfo level = _levelStart.levels.GetLevelData(number);
  _notifier.RequestCoreGame(WithStartEvent({.levelNumber = number,
                                            .hasLevelProgress = hasProgress,
                                            .isPictureLevel = level.pictureLevel,
                                            .isTextLevel = level.textLevel}));
  co_return;
}

Engine::Task<> MenuActions::OnDailyOpenClick() {
  _notifier.RequestDaily();
  co_return;
}

Engine::Task<> MenuActions::OpenLibrary() {
  _notifier.RequestLibrary();
  co_return;
}

Engine::Task<> MenuActions::StartPictureLevelAsync() {
  const bool hasProgress = _pictureLevels->HasLevelProgress();
  if (!hasProgress) _pictureLevels->ResetLevelProgress();
  TryShowInterstitial();
  _notifier.RequestPictureLevelGame(WithStartEvent({.levelNumber = _pictureLevels->LevelId(),
                                                    .levelType = LevelType::Picture,
                                                    .hasLevelProgress = hasProgress,
                                                    .isPictureLevel = true}));
  co_return;
}

Engine::Task<> MenuActions::StartTriviaAsync() {
  const int levelOrder = _levelStart.triviaProgress.TotalLevelProgress();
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

CoreStatePayload MenuActions::WithStartEvent(CoreStatePayload payload) const {
  payload.analyticLevelStatus =
      payload.hasLevelProgress ? AnalyticLevelStatus::Continue : AnalyticLevelStatus::New;
  payload.analyticsCallback = [&tracker = _levelStart.tracker, payload] {
    tracker.SendStartLevel(payload, LevelStartPlacement::Main);
  };
  return payload;
}

void MenuActions::TryShowInterstitial() {
  _levelStart.interstitials.TryStart({.placement = AnalyticsConstants::MainKey,
                                      .levelId = _user.LevelData()->levelUniqId,
                                      .levelType = AnalyticsConstants::AnalyticLevelTypeStandardKey,
                                      .levelOrder = _user.LevelNum()});
}

}  // namespace Tilvane
