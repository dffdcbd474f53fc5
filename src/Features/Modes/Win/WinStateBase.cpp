/*
 * Runs the time between a won level and what the player does next. OnEnter loads the screen, lets
 * the derived state fill it, adds the shared parts, reports the win and then starts the
 * celebration, the flights and the follow-ups. Follow-ups, leaving, notices, popups and flights
 * run in separate scopes, so each can be cancelled or checked by itself, and IsScreenFree combines
 * some of them to keep popups from overlapping. Either button that leaves first stops the
 * follow-ups and flights and shows what the player has earned; OnExit cancels whatever is left.
 */
#include "Features/Modes/Win/WinStateBase.h"

#include "Engine/Core/Saturate.h"
#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/ContentAvailability/ContentAvailabilityService.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Popups/NoInternetConnectionPopup.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyOverlay.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/Currency/WinScreenCurrencyView.h"
#include "Features/Economy/Shop/IShopService.h"
#include "Features/Economy/SpecialOffer/ISpecialOfferService.h"
#include "Features/Meta/League/LeagueService.h"
#include "Features/Meta/League/LeagueView.h"
#include "Features/Meta/Streak/StreakAnalyticsTracker.h"
#include "Features/Meta/ViewCompletedLevel/ViewCompletedLevelPopupPresenter.h"
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"
#include "Features/Modes/Win/WinAds.h"
#include "Features/Modes/Win/WinChestQuest.h"
#include "Features/Modes/Win/WinFollowUps.h"
#include "Features/Modes/Win/WinRace.h"
#include "Features/Modes/Win/WinScreenView.h"
#include "Features/Modes/WinCount/WinCounter.h"
#include "Features/Modes/WinCount/WinStatsService.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"

namespace Tilvane {

using Engine::Task;

namespace {

constexpr const char* WinScreenAnalyticsKey = "winscreen";
constexpr double SecondsBeforeNextLevel = 3;  // when levels complete themselves

struct Analytics {
  LevelAnalyticsTracker& levels;
  InLevelAnalyticsSender& items;
  StreakAnalyticsTracker& streak;
  UIAnalyticsSender& screens;
};

struct Sellers {
  IShopService& shop;
  ISpecialOfferService& offers;
};

struct Content {
  IContentProvider& provider;
  IContentAvailabilityService& availability;
  ContentUpdateAttemptArbiter& updateAttempts;
  Velmora::AuthorizedRequestBuilder& backend;
  Velmora::IInternetReachabilityProvider& internet;
};

}  // namespace

// Holds references only, filled in through the factory, so the objects behind them must outlive
// the state.
struct WinStateBase::Services {
  WinCounter& counter;
  WinStatsService& winStats;
  UserDataProvider& user;
  CurrencyService& currency;
  LeagueService& league;
  WinAds& ads;
  Sellers& sellers;
  Analytics& analytics;
  Content& content;
  ViewCompletedLevelDataProvider& solvedBoard;
  ViewCompletedLevelPopupPresenter& viewer;
  NoInternetConnectionPopup& noInternet;
  ISfxPlayer& sounds;
  IHapticsService& haptics;
  ChangeRootStateNotifier& notifier;
  Engine::Loop& loop;
};

WinStateBase::WinStateBase(Velmora::IFactory& factory, AdsPlacements adsPlacements)
    : _factory(factory),
      _services(factory.Create<Services>()),
      _chestQuest(factory.Create<WinChestQuest>()),
      _screenService(factory.Create<IScreenService>()),
      _race(factory.Create<WinRace>()),
      _adsPlacements(std::move(adsPlacements)) {}

WinStateBase::~WinStateBase() = default;

UIScreen* WinStateBase::UIScreen() const { return _screen ? &*_screen : nullptr; }

const WinReport& WinStateBase::Report() const { return _services->counter.LastWin(); }

Task<> WinStateBase::OnEnter(WinStatePayload payload) {
  // Stored first, since InitWinScreen and the reports read it.
  _payload = std::move(payload);
  Logger().Debug("WinStateBase winStats = {0}", Report().stats.ToString());

  _screen = co_await _screenService->LoadScreenAssetAsync<WinScreenView>("WinScreen",
                                                                         ScreenLocation::MainContainer);
  // Nothing has been subscribed or started at this point, and OnExit copes with a missing screen.
  if (!_screen) throw std::runtime_error("The win screen can't be loaded.");
  co_await InitWinScreen(*_screen);
  co_await _race->Initialize(*_screen, GetLevelNum(), WonLevelType());
  _screen->CurrencyView().Initialize(Report().coins);
  if (_services->solvedBoard.IsLevelCompleteViewButtonEnabled()) _screen->InitVcl();
  _services->currency.OverlayService().ConnectToScreen(*_screen);
  // Nothing from here on is awaited, so no tap can arrive before StartFollowUps has created
  // _shownWin, which both ways out dereference.
  SubscribeToWinScreen();
  OfferPurchases();
  ShowLeague();
  OfferChestQuest();

  SendWinAnalytics();
  _services->content.updateAttempts.ConsumeAttempt();
  // The result is ignored here: entering needs only the update request and, where it applies, the
  // notice.
  CheckContentEnd();
  InitInInheritedView();

  _services->haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::LightImpact);
  _services->sounds.Play(SfxPresetId::WinScreenOpened);
  _screen->Celebrate();
  StartCoinFlight();
  // Comes after the flights have started, or haveFlightsEnded would be true from the outset.
  StartFollowUps();
}

Task<> WinStateBase::OnExit() {
  // Taps and signals are cut off first, so that none can start new work in a scope that is being
  // cancelled.
  _connections.clear();
  // Dropping the permission withdraws this state's consent to taps on the coin counter.
  _counterPermission = {};
  for (Engine::TaskScope* work : {&_followUps, &_launch, &_notice, &_popup, &_flights}) work->Cancel();
  _services->solvedBoard.ClearLevelData();
  ICurrencyOverlayService& overlay = _services->currency.OverlayService();
  if (_screen) overlay.DisconnectFromScreen(*_screen);
  overlay.UpdateState();
  co_return;
}

WinScreenClassicData WinStateBase::GetWinScreenData(std::string levelCompletedLabel,
                                                    PlayButtonSetupContainer nextButton) {
  WinScreenClassicData data{.levelCompletedLabel = std::move(levelCompletedLabel),
                            .playButtonSetupContainer = std::move(nextButton),
                            .isCurrencyEnabled = _services->currency.IsEnabled()};
  // Also reports that the stats were shown, so a second call for the same win would report them
  // twice. While they aren't showing, the percent stays 0, which hides the label.
  if (_services->winStats.IsShowing()) {
    const WinStats& stats = Report().stats;
    _services->analytics.screens.SendWinFakeStatsScreenShowEvent(stats.tierIndex, stats.percent,
                                                                 _payload.size);
    data.fakeStatsPercent = stats.percent;
  }
  return data;
}

std::string WinStateBase::GetLevelCompletedLabel(int level, bool isRandomLevel) {
  return GetLocalizedString("LevelCompletedN", isRandomLevel ? "" : std::to_string(level));
}

CoreStatePayload WinStateBase::GetNextLevelPayload(int levelNumber, const LevelInfo& level) const {
  return _services->analytics.levels.WithStartEvent({.levelNumber = levelNumber,
                                                     .levelType = WonLevelType(),
                                                     .isPictureLevel = level.pictureLevel,
                                                     .isTextLevel = level.textLevel},
                                                    LevelStartPlacement::Win);
}

// The streak's prize is paid already, but its own event comes last, so the others' balances leave it out.
void WinStateBase::SendWinAnalytics() {
  // With a balance of 140 after the win and a streak prize of 30, the first event reports a count
  // of 110, and the milestone event reports the 30 with the full 140.
  const int balance = _services->currency.Core().Balance(), prize = Report().StreakCoins();
  _services->analytics.items.SendGetBooster({.isFree = true,
                                             .collectedType = AnalyticsConstants::Win,
                                             .currentCount = balance - prize,
                                             .addedCount = Report().coins,
                                             .levelNum = _services->user.GetLevelNumberByType(WonLevelType()),
                                             .placement = WinScreenAnalyticsKey,
                                             .itemName = AnalyticsConstants::Coins,
                                             .levelType = WonLevelType(),
                                             .coinsReportedLater = prize});
  _services->analytics.levels.SendFinishLevel(_payload.coreStatePayload,
                                              {.placement = "WinScreen",
                                               .result = AnalyticsConstants::Win,
                                               .hintsUsed = _payload.hintUsed,
                                               .cipherHintsUsed = _payload.hintCipherUsed,
                                               .categoryHintsUsed = _payload.categoryHintsUse,
                                               .timerHintsUsed = _payload.pictureTimerHintsUse,
                                               .streakBeforeWin = Report().streakBeforeWin,
                                               .coinsReportedLater = prize});
  // A streak can be present without a milestone, so the mode is checked too.
  if (Report().streak && Report().streak->popup.mode == StreakPopupMode::MilestoneReached) {
    _services->analytics.streak.SendMilestoneReward(prize, balance);
  }
}

// The buttons work from the start: whoever leaves early is shown what is due.
void WinStateBase::SubscribeToWinScreen() {
  // Keeps each connection in _connections, so OnExit ends them together.
  const auto on = [this](Engine::Signal<>& event, std::function<void()> handler) {
    _connections.push_back(event.Subscribe(std::move(handler)));
  };
  on(_screen->NextLevelButtonClick, [this] {
    // A second tap is ignored while the first is still being handled.
    if (_launch.IsIdle()) _launch.Start(LeaveForNextLevel());
  });
  on(_screen->ToMainMenuButtonClick, [this] {
    _launch.Cancel();  // the next level may still be waiting for its content
    _launch.Start(LeaveForMainMenu());
  });
  on(_screen->RewardStarsButtonClick, [this] { _services->ads.TryShowStarsReward(WonLevelType()); });
  on(_services->ads.WinDoubled, [this] { OnWinDoubled(); });
  on(_race->RaceButtonClick, [this] {
    if (IsScreenFree()) _popup.Start(_race->ShowRacePopup());
  });
  on(_screen->ViewCompleteLevelButtonClick, [this] {
    if (_popup.IsIdle()) _popup.Start(OpenViewCompleteLevelPopupAsync());
  });
}

Task<> WinStateBase::LeaveForNextLevel() {
  // If the level turns out to be unavailable, the task ends, _launch is idle again and the button
  // can be tapped anew. The follow-ups stay cancelled then.
  co_await FinishFollowUps();
  co_await OnNextLevelButtonClick();
}

Task<> WinStateBase::LeaveForMainMenu() {
  // Set before FinishFollowUps, which passes the win on to ShowUnseenEarnings.
  _shownWin->leadsToMenu = true;
  co_await FinishFollowUps();
  ToMainMenuButtonClick();
}

// Shows what the player has earned and not seen yet, without the flights and offers in between.
Task<> WinStateBase::FinishFollowUps() {
  // haveFlightsEnded turns true when the flights are skipped, so follow-ups that were still
  // running could take that as their cue.
  _followUps.Cancel();
  SkipFlights();
  return ShowUnseenEarnings(_factory, *_shownWin);
}

// The no-ads button, and the coin counter, which leads to the shop.
void WinStateBase::OfferPurchases() {
  _screen->UpdateNoAdsButtonState(_services->sellers.offers.RequiredOfferButton(OfferType::NoAdsPack));
  _connections.push_back(_screen->NoAdsButtonClick.Subscribe([this] {
    if (IsScreenFree()) _popup.Start(ShowNoAdsSpecialOffer());
  }));

  ICurrencyOverlayService& counter = _services->currency.OverlayService();
  counter.InteractivityBlocker.Allow(this);
  // Allow and Disallow have to pair up for this state; the disposable does the second when OnExit
  // replaces it.
  _counterPermission = Velmora::Disposable([this, &counter] { counter.InteractivityBlocker.Disallow(this); });
  _connections.push_back(counter.Clicked.Subscribe([this] {
    if (IsScreenFree())
      _popup.Start(_services->sellers.shop.RequestShopView(AnalyticsConstants::Win, WonLevelType()));
  }));
}

void WinStateBase::OfferChestQuest() {
  // The schedule is checked after a win of whatever type, but the button and the keys belong to
  // default levels.
  _chestQuest->service.CheckActiveQuestInSchedule();
  if (WonLevelType() != LevelType::Default) return;
  // Banked now, so that the button shows this level's keys while the coins fly.
  if (_chestQuest->service.IsQuestAvailable()) _chestQuest->service.SaveKeys();
  _chestQuest->ShowButton(*_screen);
  _connections.push_back(_screen->ChestQuestButtonClick.Subscribe([this] {
    if (IsScreenFree()) _popup.Start(_chestQuest->OnButtonClick(*_screen));
  }));
}

Task<> WinStateBase::ShowNoAdsSpecialOffer() {
  ISpecialOfferService& offers = _services->sellers.offers;
  // Any result but a purchase leaves the button, so the player can open the offer again.
  if (co_await offers.ShowSpecialOfferPopup(OfferType::NoAdsPack, WonLevelType()) == OfferResult::Bought) {
    _screen->UpdateNoAdsButtonState(false);
  }
}

void WinStateBase::ToMainMenuButtonClick() {
  _services->notifier.RequestMainMenu();
  TryShowWinInterstitial();
}

void WinStateBase::TryShowWinInterstitial() {
  // NextLevelId is virtual, so the id comes from the derived state's own sequence where it has
  // one.
  _services->ads.StartInterstitial(_adsPlacements.win, _payload.coreStatePayload, NextLevelId());
}

std::string WinStateBase::NextLevelId() const { return _services->user.LevelData()->levelUniqId; }

// The league's card, and the video that doubles the win.
void WinStateBase::ShowLeague() {
  LeagueService& league = _services->league;
  if (!league.IsActiveForWin()) return;
  LeagueView& card = _screen->LeagueView();
  // The subscription keeps refresh after this method returns, so it may capture only references to
  // objects that live on, not plain locals.
  const auto refresh = [&] { card.UpdateIconState(league.CurrentLeagueId(), league.IsUpdateAvailable()); };
  card.Initialize(league.StarsAmount());
  refresh();
  _connections.push_back(league.LeagueScreenClosed.Subscribe(refresh));
  _connections.push_back(card.LeagueButtonClick.Subscribe([this] {
    if (IsScreenFree()) _popup.Start(_services->league.ShowLeagueScreen(AnalyticsConstants::Win));
  }));
  _screen->ShowRewardButton(Report().coins);
  StartStarFlight();
}

void WinStateBase::StartStarFlight() {
  const int stars = _services->league.StarsAmount();
  // Without currency no stars fly. The counter then animates on the card's own scope, outside
  // _flights, so haveFlightsEnded doesn't wait for it.
  if (_services->currency.IsEnabled()) return _flights.Start(_screen->PlayLeagueStarsFlyAnim(stars));
  LeagueView& card = _screen->LeagueView();
  card.Object().Work().Start(card.AnimateIncreaseLeagueCounter(stars));
}

void WinStateBase::OnWinDoubled() {
  // The offer goes as soon as it has been used. The new flights queue behind those of the same
  // kind that are still in the air.
  _screen->HideRewardButton();
  StartCoinFlight();
  StartStarFlight();
  _services->sounds.Play(SfxPresetId::HintUse);
}

void WinStateBase::StartCoinFlight() {
  const int coins = Report().coins;
  // Nothing flies without coins or without an overlay to receive them. _flyingCoins must stay
  // untouched then, as no flight would count it down.
  if (coins < 1 || !_services->currency.OverlayService().Overlay()) return;
  // Sums the coins that the panel doesn't show yet. Two flights of 25 make 50; once the first has
  // arrived 25 are left, and a skip adds just those.
  _flyingCoins += coins;
  _flights.Start(FlyCoins(coins));
}

Task<> WinStateBase::FlyCoins(int coins) {
  ICurrencyOverlayService& overlay = _services->currency.OverlayService();
  const auto countIn = [&] {
    // Taken off in the same step that counts them in, so that SkipFlights can't add them a second
    // time.
    _flyingCoins -= coins;
    overlay.PlayEffect();
    overlay.Overlay()->CurrencyPanel().CountBy(coins);
  };
  co_await _screen->PlayCurrencyFlyAnim(overlay.Overlay()->CurrencyPanel().Icon(), countIn,
                                        [&] { overlay.EndEffect(); });
}

// The counters show at once what the flights would have brought.
void WinStateBase::SkipFlights() {
  if (_flights.IsIdle()) return;
  // Cancelled before the rest is counted, so no flight can still count in its own share.
  _flights.Cancel();
  if (CurrencyOverlay* overlay = _services->currency.OverlayService().Overlay()) {
    overlay->CurrencyPanel().CountBy(std::exchange(_flyingCoins, 0));
  }
  if (_services->league.IsActiveForWin()) {
    _screen->LeagueView().AnimateNum(_services->league.StarsAmount());
  }
}

void WinStateBase::StartFollowUps() {
  // Holds references into this state and callbacks on it, so it mustn't be used once the state is
  // gone; OnExit cancels the scopes that work with it.
  _shownWin = std::make_unique<ShownWin>(ShownWin{.screen = *_screen,
                                                  .level = _payload.coreStatePayload,
                                                  .report = Report(),
                                                  .race = *_race,
                                                  .loop = _services->loop,
                                                  .beforeWinAdsPlacement = _adsPlacements.beforeWin,
                                                  .haveFlightsEnded = [this] { return _flights.IsIdle(); },
                                                  .isScreenFree = [this] { return IsScreenFree(); }});
  // Either task runs in _followUps, so leaving by a button cancels the automatic advance as well.
  _followUps.Start(CoreStatePayload::AutoCompleteFromNextLevel ? ForceToNextLevel()
                                                               : RunWinFollowUps(_factory, *_shownWin));
}

// In place of the follow-ups, whose popups would wait for a tap.
Task<> WinStateBase::ForceToNextLevel() {
  co_await _services->loop.GameTime().Delay(SecondsBeforeNextLevel);
  // Doesn't go through LeaveForNextLevel, whose first step cancels _followUps, the scope that runs
  // this task.
  co_await OnNextLevelButtonClick();
}

bool WinStateBase::IsScreenFree() const {
  // _followUps isn't asked, because the follow-ups are given this check to wait on and would wait
  // for their own end. Flights don't count as busy either, so the buttons work while coins are in
  // the air.
  return !_services->notifier.IsChangingState() && _launch.IsIdle() && _popup.IsIdle() && _notice.IsIdle() &&
         !_services->ads.IsVideoRunning();
}

Task<bool> WinStateBase::WaitUntilAvailable(int nextLevel) {
  return _services->content.availability.WaitUntilLevelIsAvailableWithPopup({WonLevelType(), nextLevel});
}

bool WinStateBase::CheckContentEnd() {
  const Content& content = _services->content;
  content.provider.RequestContentUpdate();
  const bool mayMissLevels =
      content.backend.HasServer() && _services->user.IsRandomLevel() && !content.provider.IsAllRemoteLoaded();
  // The result is true only if all of this holds: there is a server, the user is on a random
  // level, remote content is incomplete and the internet can't be reached. An offline player on a
  // normal level isn't stopped.
  if (!mayMissLevels || content.internet.IsReachable()) return false;
  // One notice at a time; the result is true even while an earlier one is still open.
  if (_notice.IsIdle()) _notice.Start(_services->noInternet.Show());
  return true;
}

Task<> WinStateBase::OpenViewCompleteLevelPopupAsync() {
  return _services->viewer.ShowPreviewPopupAsync(_services->solvedBoard.CompletedLevelData(),
                                                 {GetLevelNum(), ToAnalytics(WonLevelType()), "win"});
}

// The reports rely on the picture level's number being one too high.
int WinStateBase::GetLevelNum() const {
  // A default win with LevelNum at 13 gives 12, because the number already points at the next
  // level. A picture win with levelId 7 gives 8.
  UserDataProvider& user = _services->user;
  return WonLevelType() == LevelType::Picture
             ? Engine::AddSaturated(user.UserData().pictureLevelsData.levelId, 1)
             : user.LevelNum() - 1;
}

}  // namespace Tilvane
