/*
 * Runs a visit to the league as one coroutine, from the internet check until the player leaves.
 * The stored week is brought up to date first, so the screen is filled with current data. Waiting
 * results then appear one by one, with prizes granted before their popup opens, and the board is
 * shown last. The placement kept in _placement accompanies the analytics of the screen and the
 * tutorial.
 */
#include "Features/Meta/League/LeagueScreen.h"

#include <algorithm>

#include "Features/Common/Logging/Logger.h"
#include "Features/Meta/League/LeaguePersistent.h"
#include "Features/Meta/League/LeagueResultView.h"
#include "Features/Meta/League/LeagueScreenView.h"
#include "Features/Meta/League/LeagueTutorialPopup.h"
#include "Modules/Tools/ScopedBlock.h"

namespace Tilvane {

using Engine::Task;

namespace {

constexpr int RewardHintsCount = 3, RewardHintsCountMythic = 5;

}  // namespace

Task<> LeagueScreen::ShowScreen(std::string placement) {
  if (!_internet.IsReachable()) {
    co_await _noInternet.Show({.isSilent = true});
    co_return;
  }
  _placement = std::move(placement);
  // Held until the coroutine ends, also when one of the steps below throws.
  const auto hiddenCounter = Velmora::ScopedBlock(_currency.OverlayService().VisibilityBlocker, this);
  // Must come before the bots' progress and the board, since it may close the week and replace the
  // opponents.
  co_await _persistent.InitializeNextLeagueIfNeeded();
  _persistent.UpdateBotProgressIfNeed();

  const auto view = co_await _screens->LoadScreenAssetAsync<LeagueScreenView>("LeagueScreen",
                                                                              ScreenLocation::PopupContainer);
  if (!view) throw std::runtime_error("The league's screen can't be loaded.");
  view->Initialize(_persistent.CurrentLeagueId(), _persistent.LeagueEndDate(), _persistent.Leaderboard(),
                   _persistent.RequiredLoadingScreen());
  // Ends because ShowResultScreen takes its result off the queue before it waits, even if the
  // popup then fails. Two waiting results give two popups.
  while (_persistent.RequiredLeagueResultScreen()) {
    const auto blocked = Velmora::ScopedBlock(view->InteractivityBlocker, this);
    co_await ShowResultScreen();
  }
  co_await ShowLeagueScreen(*view);
}

Task<> LeagueScreen::ShowResultScreen() {
  // A copy, because the reset below overwrites the stored result with the next one waiting.
  const LeagueResult result = *_persistent.LeagueResult();
  const bool isPromoted = result.resultState == LeagueResultState::Promoted;
  // Set for any result, but granted further down only after a promotion.
  const int hints = result.resultLeagueId == LeagueId::Mythic ? RewardHintsCountMythic : RewardHintsCount;
  const int coins = isPromoted ? CoinsFor(result.resultLeagueId) : 0;

  // No wait between the mark and the prize, so they are saved together.
  _persistent.ResetRequiredLeagueResultScreen();
  _analytics.SendLeagueUpdate(result, LeagueNameOf(NextLeagueIdByResult(result)));
  if (isPromoted) {
    _persistent.AddHints(hints);
    if (coins > 0) _currency.Core().AddFromLeague(coins);
    _analytics.SendItemCollected(hints, coins);
  }

  const auto answer = co_await _popups.Show<LeagueResultView>(
      {.address = "LeagueResultScreen", .sound = std::nullopt}, [&](LeagueResultView& view) {
        view.Initialize(result, hints, coins);
        return FlyCoinsOnContinue(view, coins);
      });
  if (!answer) _currency.OverlayService().UpdateState();  // the popup failed, and no coins have flown
}

// The amount is looked up by the league's index in the configured list, not by its id: the third
// entry asks for number 2. A result of 0 means that no coins are added.
int LeagueScreen::CoinsFor(LeagueId league) const {
  if (!_currency.IsEnabled()) return 0;
  const std::vector<Config::LeagueBalance>& balances = _config.Config().leaguesBalance;
  const auto found = std::ranges::find(balances, league, &Config::LeagueBalance::ID);
  if (found == balances.end()) {
    Logger().Error("League couldn't find league balance for index {0}", -1);
    return 0;
  }
  return _currency.Core().GetNumberForLeague(static_cast<int>(found - balances.begin()));
}

// The coins were added before the popup opened, so this is just their animation.
Task<> LeagueScreen::FlyCoinsOnContinue(LeagueResultView& view, int coins) {
  co_await view.UntilAnswered();
  co_await _currency.OverlayService().AnimateFlyOverScreen(&view, coins);
}

Task<> LeagueScreen::ShowLeagueScreen(LeagueScreenView& view) {
  // Declared before the subscriptions, since the info handler starts tasks in it. It belongs to
  // this visit, so a tutorial doesn't outlast the screen.
  Engine::TaskScope tutorial;
  const auto loaded = view.LoadingScreenShown.Subscribe([this] { _persistent.OnLoadingScreenShown(); });
  const auto info = view.InfoButtonClick.Subscribe([&] {
    _placement = LeagueAnalytics::LeagueScreenPlacement;
    tutorial.Start(ShowTutorial(view));
  });
  view.Show();
  if (!_persistent.HasShownTutorial()) {
    // Marked before the tutorial starts, so one that is broken off doesn't come back by itself on
    // the next visit. The info button still opens it.
    _persistent.SetHasShownTutorial();
    tutorial.Start(ShowTutorial(view));
  }
  _analytics.SendLeagueScreenShow(_placement);

  co_await view.UntilAnswered();
  _analytics.SendOpenPreviousScreen(_placement);
  co_await view.HideAsync();
}

Task<> LeagueScreen::ShowTutorial(LeagueScreenView& view) {
  const auto blocked = Velmora::ScopedBlock(view.InteractivityBlocker, this);
  // Lives outside the setup callback, so that steps are reported for as long as the popup is
  // awaited.
  Engine::Connection steps;
  co_await _popups.Show<LeagueTutorialPopup>(
      {.address = "LeagueTutorialPopup", .sound = std::nullopt}, [&](LeagueTutorialPopup& popup) {
        steps = popup.LeagueTutorialStep.Subscribe(
            [this](int step, int seconds) { _analytics.SendTutorialAnalytics(step, _placement, seconds); });
      });
}

}  // namespace Tilvane
