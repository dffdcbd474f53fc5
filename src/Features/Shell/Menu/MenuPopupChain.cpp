/*
 * Runs the menu's popups one after another from a fixed table and awaits each step before starting
 * the next. A typical step checks whether it has something to show, returns early if not, and
 * otherwise awaits its popup and acts on the answer. Steps steer the chain through a shared flag:
 * EndChain sets it, and the loop looks at it once the step has finished. Steps that lead on to
 * another screen hand that action to the visit's flows instead of awaiting it.
 */
#include "Features/Shell/Menu/MenuPopupChain.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Popups/SingleButtonPopup.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyDailyPopup.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Books/BooksAnalyticsSender.h"
#include "Features/Shell/Menu/LevelChangePopup.h"
#include "Features/Shell/Menu/MenuActions.h"
#include "Modules/Tools/ScopedBlock.h"

namespace Tilvane {

// The visit is held by reference across every suspension, so it must outlive this task.
Engine::Task<> MenuPopupChain::CheckShowingPopups(MenuVisit& visit) {
  // In the order of appearance. Introductions of features come before reminders and results.
  static constexpr std::pair<const char*, Engine::Task<> (MenuPopupChain::*)(MenuVisit&)> Steps[] = {
      {"update prompt", &MenuPopupChain::ShowUpdatePrompt},
      {"daily gift", &MenuPopupChain::OpenCurrencyDailyPopup},
      {"library introduction", &MenuPopupChain::OpenLibraryStartPopUp},
      {"event reward", &MenuPopupChain::ProcessEventReward},
      {"event news", &MenuPopupChain::CheckShowingEventPopups},
      {"daily puzzles introduction", &MenuPopupChain::OpenDailyPopup},
      {"picture levels introduction", &MenuPopupChain::TryShowPictureLevelStartPopUp},
      {"no-ads renewal", &MenuPopupChain::CheckNoAdsExpiration},
      {"race", &MenuPopupChain::TryShowRacePopupFlowAsync},
      {"chest quest", &MenuPopupChain::TryShowChestQuestPopups},
      {"level size notice", &MenuPopupChain::TryShowLevelChangePopup},
      {"league result", &MenuPopupChain::TryShowLeagueResultScreen},
  };

  // The end flag is not reset here. On a chain that has ended, another call would run just the
  // update prompt and then stop.
  for (const auto& [name, step] : Steps) {
    try {
      co_await visit.flows.WhenQuiet((this->*step)(visit));
    } catch (...) {
      Logger().Error(std::current_exception(), "The menu's {0} has failed", name);
    }
    // Sits outside the try, so a step that called EndChain and then threw still ends the chain. If
    // the event news fails after its EndChain, the error is logged and the daily puzzles
    // introduction does not run.
    if (_isEnded) break;
  }
}

PopupEvent MenuPopupChain::EventOf(std::string popupName) const {
  return {
      .name = std::move(popupName), .placement = AnalyticsConstants::MainKey, .levelNum = _user.LevelNum()};
}

Engine::Task<> MenuPopupChain::ShowUpdatePrompt(MenuVisit& visit) {
  // Holds for a suggested update as well as a forced one: either leaves the daily gift and all
  // later steps for another visit.
  if (visit.updates.IsAnyUpdateRequired()) EndChain();
  co_await visit.updates.InitializeForceUpdate();
}

Engine::Task<> MenuPopupChain::OpenCurrencyDailyPopup(MenuVisit& visit) {
  CurrencyService& coins = _dailyGift.coins;
  if (!coins.Daily().IsRewardAvailable()) co_return;
  MainMenuScreen& screen = visit.screen;
  // Lives until the coroutine returns or throws, so it covers both the popup and the coins' flight
  // after it.
  const auto blocked = Velmora::ScopedBlock(screen.InteractivityBlocker, this);

  // The click handler writes to this flag from inside the awaited popup, so it has to be a local
  // of the coroutine and not of the setup callback. The connection is declared after it and
  // therefore destroyed first, before the flag that its handler refers to.
  bool isPaid = false;
  Engine::Connection collected;
  co_await _popups.Show<CurrencyDailyPopup>({.address = "CurrencyDailyPopup",
                                             .location = ScreenLocation::MainContainer,
                                             .haptics = HapticsType::LightImpact,
                                             .analytics = EventOf(AnalyticsConstants::DailyReward)},
                                            [&](CurrencyDailyPopup& popup) {
                                              popup.Init(coins);
                                              collected =
                                                  popup.Clicked.Subscribe([&] { isPaid = PayDailyGift(); });
                                            });
  // Runs after the popup has closed. A player who closes it without collecting leaves the flag
  // false and sees no animation.
  if (isPaid) co_await coins.OverlayService().AnimateFlyOverScreen(&screen, coins.Daily().RewardNum());
}

// Tells whether the reward was really paid, which decides about the animation. The event goes out
// after a successful payout, so its current count is the balance read after the reward was given.
bool MenuPopupChain::PayDailyGift() {
  const CurrencyService& coins = _dailyGift.coins;
  if (!coins.Daily().RewardDaily()) return false;
  _dailyGift.analytics.SendGetBooster({.collectedType = AnalyticsConstants::DailyReward,
                                       .currentCount = coins.Core().Balance(),
                                       .addedCount = coins.Daily().RewardNum(),
                                       .levelNum = _user.GetLevelNumberByType(LevelType::Default),
                                       .placement = AnalyticsConstants::MainKey,
                                       .itemName = AnalyticsConstants::Coins});
  return true;
}

// Does not end the chain, so the event news and the later steps can still follow a reward.
Engine::Task<> MenuPopupChain::ProcessEventReward(MenuVisit&) {
  co_await _events.service.EventRewardProcessor.TryProcessReward();
}

Engine::Task<> MenuPopupChain::CheckShowingEventPopups(MenuVisit& visit) {
  if (!_events.HasPopup()) co_return;
  // Set before the await, so that the chain ends however the event popups turn out.
  EndChain();
  co_await _events.CheckShowingEventPopups(visit);
}

Engine::Task<> MenuPopupChain::OpenLibraryStartPopUp(MenuVisit& visit) {
  if (!_books.IsStartPopupAvailable()) co_return;
  // The introduction ends the chain even when the player closes it without an answer.
  EndChain();
  const auto answer = co_await _popups.Show<SingleButtonPopup>(
      {.address = "LibraryStartPopUp",
       .location = ScreenLocation::MainContainer,
       .haptics = HapticsType::LightImpact,
       .analytics = EventOf(BooksAnalyticsConstants::LibraryStartPopup)});
  if (!answer) co_return;
  // Reached only with an answer. A popup that was merely closed is not marked as shown.
  _books.SetStartPopupShown();
  // Started in the flows and not awaited, so this step finishes without waiting for the library.
  visit.flows.StartAction(visit.actions.OnLibraryOpenClick());
}

Engine::Task<> MenuPopupChain::OpenDailyPopup(MenuVisit& visit) {
  if (!_daily.manager.IsDailyAvailable()) co_return;
  // Reads the old flag and sets it in one go, before the popup appears. On the first visit the
  // exchange yields false and the popup is shown; on the next it yields true and the step returns.
  // Unlike the library's, this introduction counts as shown even when it is closed without an
  // answer.
  if (std::exchange(_daily.manager.Persistent().isIntroductionBannerScreenShown, true)) co_return;
  EndChain();
  const auto answer = co_await _popups.Show<SingleButtonPopup>(
      {.address = "DailyChallengesActivationPopup", .location = ScreenLocation::MainContainer},
      [this](SingleButtonPopup&) {
        _daily.analytics.SendShowMainScreenPopup(_user.LevelNum(), _user.RandomLevelNum());
      });
  if (answer) visit.flows.StartAction(visit.actions.OnDailyOpenClick());
}

Engine::Task<> MenuPopupChain::TryShowPictureLevelStartPopUp(MenuVisit& visit) {
  if (!_pictureLevels->PictureModeActive() || !_pictureLevels->RequiredPictureLevelStartPopUp()) co_return;
  const auto answer = co_await _popups.Show<SingleButtonPopup>(
      {.address = "PictureLevelStartPopup",
       .location = ScreenLocation::MainContainer,
       .haptics = HapticsType::LightImpact,
       .analytics = EventOf(AnalyticsConstants::PictureModeStartPopup)});
  if (!answer) co_return;
  // Comes after the answer, unlike in the library and daily introductions: a player who closes
  // this popup still gets the remaining steps, and the introduction is not completed.
  EndChain();
  _pictureLevels->CompleteStartPopUp();
  visit.flows.StartAction(visit.actions.StartPictureLevelAsync());
}

Engine::Task<> MenuPopupChain::TryShowLevelChangePopup(MenuVisit&) {
  const auto& [service, device] = _levelChange;
  // A reference into the device data, so the assignment below changes the record that Save then
  // stores.
  bool& wasShown = device.DeviceData().levelSequenceData.hasShownLevelChangePopup;
  if (!service.IsAvailable() || wasShown || !service.IsButtonAvailable(_user.LevelNum())) co_return;
  // Marked and saved before the popup is shown, so a popup that fails to open or a game closed
  // meanwhile does not bring the notice up again.
  wasShown = true;
  device.Save();
  co_await _popups.Show<LevelChangePopup>({.address = "LevelChangePopup",
                                           .location = ScreenLocation::MainContainer,
                                           .analytics = EventOf("level_size"),
                                           .actions = {{"mainButton", AnalyticsConstants::ActionContinue}}});
}

}  // namespace Tilvane
