/*
 * Runs one visit to the calendar: loads the screen, connects its signals to the launcher, the
 * navigation and the tutorial, and fills it from the manager. Starting a day and showing the
 * tutorial run in scopes of their own, which OnExit cancels. The time at which the tutorial opened
 * also marks that its event is still to be sent, so the popup's closing and the exit can both
 * report it without sending it twice.
 */
#include "Features/Modes/DailyScreens/DailyChallengesState.h"

#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Popups/SingleButtonPopup.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Modes/Daily/DailyChallengeLauncher.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Engine::Task;
using Velmora::DateTimeWrapper;

namespace {
constexpr const char* AnalyticsPlacement = "DailyChallenges";
}  // namespace

struct DailyChallengesState::Services {
  DailyChallengeManager& daily;
  DailyChallengeLauncher& launcher;
  UserDataProvider& user;
  PopupService& popups;
  TutorialAnalyticsSender& analytics;
  ChangeRootStateNotifier& notifier;
  Velmora::IInstanceContainer<DailyChallengesScreen>& screenContainer;
};

DailyChallengesState::DailyChallengesState(Velmora::IFactory& factory)
    : _services(factory.Create<Services>()), _screenService(factory.Create<IScreenService>()) {}

// Defined here, where Services is a complete type, as the unique_ptr needs that to delete it.
DailyChallengesState::~DailyChallengesState() = default;

Task<> DailyChallengesState::OnEnter() {
  _screen = co_await _screenService->LoadScreenAssetAsync<DailyChallengesScreen>(
      "DailyChallengesScreen", ScreenLocation::MainContainer);
  // Thrown before anything is connected or saved.
  if (!_screen) throw std::runtime_error("The screen of the daily puzzles can't be loaded.");
  const auto on = [this](auto& event, auto handler) { _connections.push_back(event.Subscribe(handler)); };
  on(_screen->PlayRequested, [this](const CalendarDay& day) { _start.Start(Play(day)); });
  on(_screen->BackPressed, [this] { _services->notifier.RequestMainMenu(); });
  on(_screen->ShowTutorialRequested, [this] { OnShowTutorialRequested(); });

  DailyChallengeManager& daily = _services->daily;
  _screen->Init(daily.Rules(), daily.PopStashedDateForAnimation());
  // The exchange sets the flag and returns its old value, so the tutorial opens by itself only if
  // the flag was not yet set.
  if (!std::exchange(daily.Persistent().isIntroductionScreenShown, true)) {
    OnShowTutorialRequested();
    daily.Save();
  }
  daily.TryMarkFirstDay(DateTimeWrapper::TodayDaily());
  _published = _services->screenContainer.Attach(*_screen);
}

Task<> DailyChallengesState::OnExit() {
  // The signals are cut first, so that the screen can't start anything new. The tutorial is
  // reported before its task is cancelled, and the screen is withdrawn from its container before
  // it is unloaded.
  _connections.clear();
  _start.Cancel();
  OnHideTutorial();
  _tutorial.Cancel();
  _published = {};
  _screen.Unload();
  co_return;
}

// The day is taken by value, as the task may outlast the signal's argument.
Task<> DailyChallengesState::Play(CalendarDay day) {
  // After midnight the button may still offer a day for nothing, and a video may have been watched meanwhile.
  const bool isMissed = day.state == DayState::Missed && _services->daily.Rules().IsMissedDate(day.date);
  co_await _services->launcher.TryPlayDay(day.date, "calendar", isMissed, false);
}

void DailyChallengesState::OnShowTutorialRequested() {
  // A request is ignored while the tutorial is still running.
  if (_tutorial.IsIdle()) _tutorial.Start(ShowTutorial());
}

Task<> DailyChallengesState::ShowTutorial() {
  // Held in the coroutine, so the subscription lasts as long as the popup is awaited.
  Engine::Connection hiding;
  co_await _services->popups.Show<SingleButtonPopup>(
      {.address = "DailyChallengesTutorialScreen", .location = ScreenLocation::MainContainer},
      [&](SingleButtonPopup& popup) {
        _dateOfOpenTutorial = DateTimeWrapper::Now();
        hiding = popup.PreDestroyingPopup.Subscribe([this] { OnHideTutorial(); });
      });
}

void DailyChallengesState::OnHideTutorial() {
  // Taking the time out empties it, so a second call returns at once.
  const auto opened = std::exchange(_dateOfOpenTutorial, {});
  if (!opened) return;
  const UserDataProvider& user = _services->user;
  _services->analytics.SendTutorialEvent(user.LevelNum(), AnalyticsPlacement, user.RandomLevelNum(), 1,
                                         TutorialType::Daily, DateTimeWrapper::GetSecondsFrom(*opened));
}

}  // namespace Tilvane
