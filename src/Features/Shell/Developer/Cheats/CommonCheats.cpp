/*
 * Builds the console entries for levels, hints, daily puzzles, events and player data, and carries
 * them out. Level cheats store the wanted level first and then raise a request on the state
 * notifier, either at once or from a task that goes back to the menu before. The same requests are
 * listened to here: they keep a copy of the payload of the level being played, which decides the
 * way to the next one and is needed to win the present one. The remaining cheats write straight to
 * the services' saved data.
 */
#include "Features/Shell/Developer/Cheats/CommonCheats.h"

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Puzzle/Pause/PauseScreen.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

namespace chrono = std::chrono;

namespace {

constexpr int MostStepsToMenu = 2;      // from a daily win screen, by way of the calendar
constexpr int OnePartEventLevels = 24;  // of 25
// Levels count from 0, so the parts are 0 to 8, 9 to 24 and 25 to 49, which makes 50 levels.
constexpr std::array LastLevelOfPart{8, 24, 49};

// Counts from 0: 1 January gives 0 and 1 February gives 31.
chrono::days DayOfYear(chrono::year_month_day day) {
  return chrono::local_days(day) - chrono::local_days(day.year() / 1 / 1);
}

}  // namespace

// Building the list also subscribes to the level requests, so a second call would add a second set
// of subscriptions.
std::vector<CheatEntry> CommonCheats::Entries() {
  FollowLevelRequests();
  using enum EventCompletion;
  constexpr auto Action = CheatEntry::Action;
  // The values given here are bound in front, and what the entry passes comes after them.
  // SkipNLevels thus has its count fixed, while SelectLevel receives the number that the tester
  // has set.
  const auto call = [this](auto operation, auto... values) {
    return std::bind_front(operation, this, values...);
  };
  // The entries outlive this function. Capturing this by reference is still valid, because it is
  // itself a reference and the lambdas refer to the provider behind it, not to a local object.
  UserDataProvider& user = _services.user;
  const auto addHints = [&user](int count) {
    return [&user, count] { user.UserData().boosterData->ChangeColorHint(count); };
  };
  return {
      CheatEntry::Variable(CheatVariables::SelectLevel, call(&CommonCheats::SelectLevel)),
      CheatEntry::Variable(CheatVariables::SelectPictureLevel, call(&CommonCheats::SelectPictureLevel)),
      Action("Skip 1 Level", call(&CommonCheats::SkipNLevels, 1)),
      Action("Skip 5 Levels", call(&CommonCheats::SkipNLevels, 5)),
      Action("Skip 10 Levels", call(&CommonCheats::SkipNLevels, 10)),
      Action("Skip 100 Levels", call(&CommonCheats::SkipNLevels, 100)),
      Action("Complete Level", call(&CommonCheats::CompleteLevel)),
      Action("Win Current Level", call(&CommonCheats::WinCurrentLevel)),
      CheatEntry::Variable(CheatVariables::AutoComplete,
                           [](bool isOn) { CoreStatePayload::AutoCompleteFromNextLevel = isOn; }),
      Action("Add 10 Hints", addHints(10)),
      Action("Add 100 Hints", addHints(100)),
      Action("Add 1000 Hints", addHints(1000)),
      Action("Add 100 Category Hints", [&user] { user.UserData().boosterData->ChangeCategoryHint(100); }),
      Action("Add 100 Anagram Hints",
             [&user] { Engine::Increase(user.UserData().anagramData.anagramHintsCount, 100); }),
      Action("Make Daily Month Almost Complete",
             [this] { MakeDailyMonthAlmostComplete(Velmora::DateTimeWrapper::TodayDaily()); }),
      Action("Event: Leave Last Level", call(&CommonCheats::MakeEventComplete, AllButLastLevel)),
      Action("Event: Leave Last Level Of Part", call(&CommonCheats::MakeEventComplete, AllButLastOfPart)),
      Action("Event: Complete", call(&CommonCheats::MakeEventComplete, All)),
      Action("Acquire All Rewards", call(&CommonCheats::AcquireAllRewards)),
      CheatEntry::Variable(CheatVariables::MinimalECPM, call(&CommonCheats::SetMinimalEcpm)),
      CheatEntry::Variable(CheatVariables::TimeScale,
                           [this](double scale) { _services.scene.GetLoop().SetTimeScale(scale); }),
      Action("Reset Player Segment", call(&CommonCheats::ResetPlayerSegment)),
      Action("Clear Login Token", call(&CommonCheats::ClearLoginTokenInformation)),
  };
}

// --- Levels ---

void CommonCheats::FollowLevelRequests() {
  ChangeRootStateNotifier& notifier = _services.notifier;
  const auto onRequested = std::bind_front(&CommonCheats::OnLevelRequested, this);
  // Takes any arguments, because the requests it is subscribed to carry different ones.
  const auto onLeft = [this](const auto&...) { _currentLevelPayload.reset(); };
  _connections.push_back(notifier.RequestCoreGame.Subscribe(onRequested));
  _connections.push_back(notifier.RequestPictureLevelGame.Subscribe(onRequested));
  _connections.push_back(notifier.RequestWinLevel.Subscribe(onLeft));
  _connections.push_back(notifier.RequestMainMenu.Subscribe(onLeft));
  _connections.push_back(notifier.RequestDaily.Subscribe(onLeft));
  _connections.push_back(notifier.RequestEvents.Subscribe(onLeft));
}

void CommonCheats::SelectLevel(int level) {
  // The new level has to be stored first, since StartLevel reads the number and the level data
  // back from the provider.
  _services.user.UpdateLevelId(level);
  StartLevel();
}

void CommonCheats::StartLevel() {
  UserDataProvider& user = _services.user;
  Open(_services.notifier.RequestCoreGame, {.levelNumber = user.CompletedLevelCount(),
                                            .analyticLevelStatus = CheatLevel,
                                            .isPictureLevel = user.LevelData()->pictureLevel,
                                            .isTextLevel = user.LevelData()->textLevel});
}

void CommonCheats::SelectPictureLevel(int level) {
  _services.user.UserData().pictureLevelsData.levelId = level;
  _services.user.Save();
  StartPictureLevel();
}

void CommonCheats::StartPictureLevel() {
  Open(_services.notifier.RequestPictureLevelGame,
       {.levelNumber = _services.user.UserData().pictureLevelsData.levelId,
        .levelType = LevelType::Picture,
        .analyticLevelStatus = CheatLevel,
        .isPictureLevel = true});
}

// Only the menu and a level of the same type lead to it: the calendar would start a daily puzzle instead.
void CommonCheats::Open(Engine::Signal<const CoreStatePayload&>& request, CoreStatePayload level) {
  // A newer choice replaces an opening that is still on its way, which would otherwise raise its
  // own request later.
  _opening.Cancel();
  const bool isInSameMode = _currentLevelPayload && _currentLevelPayload->levelType == level.levelType;
  // During a change of state even a level of the same type takes the longer way, because
  // OpenFromMenu first waits for that change to end.
  if (isInSameMode && !_services.notifier.IsChangingState()) return request(level);
  _opening.Start(OpenFromMenu(request, std::move(level)));
}

// The payload is taken by value so that it lives in the coroutine across the waits. The request
// stays a reference, so the notifier that holds the signal must outlive the task.
Engine::Task<> CommonCheats::OpenFromMenu(Engine::Signal<const CoreStatePayload&>& request,
                                          CoreStatePayload level) {
  if (_services.notifier.IsChangingState()) co_await UntilScreenIsReplaced();
  // The menu is looked for before each step. If it is already there, nothing is requested; from a
  // daily win screen the first request leads to the calendar and the second to the menu. If it is
  // still missing after two steps, the task throws instead of asking for ever.
  for (int steps = 0; !_services.scene.Root().FindBelow("MainMenuScreen"); ++steps) {
    if (steps == MostStepsToMenu) throw std::runtime_error("The menu can't be reached.");
    _services.notifier.RequestMainMenu();
    co_await UntilScreenIsReplaced();
  }
  request(level);
}

// Waits a frame longer, because the screens of the state that was left stay until their frame ends.
Engine::Task<> CommonCheats::UntilScreenIsReplaced() {
  co_await _services.notifier.EndOfTransition();
  co_await _services.scene.GetLoop().NextFrame();
}

void CommonCheats::SkipNLevels(int count) {
  // The tester may have typed a level close to the largest int, so the sum is limited instead of
  // overflowing. The level on screen goes on; CompleteLevel is the one that also starts the next.
  _services.user.UpdateLevelId(Engine::AddSaturated(_services.user.CompletedLevelCount(), count));
}

void CommonCheats::CompleteLevel() {
  SkipNLevels(1);
  StartLevel();
}

void CommonCheats::OnLevelRequested(const CoreStatePayload& payload) {
  _currentLevelPayload = payload;
  // A completion still waiting for the previous level must not win this one. The flag is read just
  // here, which is why switching it on takes effect with the next request and not in the level
  // under way.
  _autoComplete.Cancel();
  if (CoreStatePayload::AutoCompleteFromNextLevel) _autoComplete.Start(AutoComplete());
}

// A new player's first level is opened without a request, and goes on to its win screen by itself.
void CommonCheats::WinCurrentLevel() {
  if (_services.notifier.IsChangingState()) return;
  PressWinButton();
  // If the button has already led to RequestWinLevel, the subscription has emptied the payload,
  // and the win is not requested twice. The payload is also empty when no level is being played.
  if (!_currentLevelPayload) return;
  _services.notifier.RequestWinLevel({.analyticLevelStatus = CheatLevel,
                                      .categories = 0,
                                      .categoriesLeft = 0,
                                      .coreStatePayload = *_currentLevelPayload});
}

Engine::Task<> CommonCheats::AutoComplete() {
  // The task starts inside the level request itself, when the change of state may not have begun.
  // The extra frame lets it begin, so that the wait below is for the new level's screen.
  co_await _services.scene.GetLoop().NextFrame();
  co_await UntilScreenIsReplaced();
  PressWinButton();
}

// The pause popup's button has the level count its win, unless it is won already.
void CommonCheats::PressWinButton() {
  if (const auto* pause = _services.scene.Root().FindBelow("PauseScreenWithAudio")) {
    pause->Find<PauseScreen>()->WinButtonClick();
  }
}

// --- Other progress ---

// Leaves one day open in the date's month and in the one before, but nothing of the year before is touched.
void CommonCheats::MakeDailyMonthAlmostComplete(const Velmora::DateTime& date) {
  // On 15 March this completes 1 to 14 March and the whole of February but the 15th. Later days of
  // March are skipped, so the 15th is the one left to play.
  const chrono::year_month_day today = date.YearMonthDay();
  for (const int monthsBack : {0, 1}) {
    const auto monthEnd = (today.year() / today.month() - chrono::months(monthsBack)) / chrono::last;
    // The month before may be shorter: on 31 March the day left open in a February of 28 days is
    // the 28th.
    const chrono::day openDay = std::min(today.day(), monthEnd.day());
    for (const Velmora::DateTime& other :
         Velmora::AllDatesInMonth({chrono::local_days(monthEnd), date.kind})) {
      const chrono::year_month_day day = other.YearMonthDay();
      // Comparing days of the year does two things. It skips dates still to come, and in January
      // it skips the whole of December, whose days count from 334 on while January ends at 30.
      if (day.day() == openDay || DayOfYear(day) > DayOfYear(today)) continue;
      _services.daily.RegisterDateAsCompleted(other);
    }
  }
}

void CommonCheats::MakeEventComplete(EventCompletion completionType) {
  EventsPersistent& progress = _services.events.Persistent;
  const std::string eventId = progress.CurrentEventId();
  if (eventId.empty()) return;
  if (_services.events.Settings.GetPartsNum(eventId) == 1) {
    for (int level = 0; level < OnePartEventLevels; ++level) progress.MarkLevelComplete(level);
    return;
  }
  // With AllButLastOfPart a part stays untouched until the one before it is complete. In a fresh
  // event levels 0 to 7 are marked, 8 is left open and 9 onwards are locked. Once the player has
  // won level 8, the next use marks 9 to 23 and leaves 24.
  const auto isLeftOpen = [&](int level) {
    if (completionType == EventCompletion::AllButLastLevel) return level == LastLevelOfPart.back();
    if (completionType != EventCompletion::AllButLastOfPart) return false;
    const bool isLocked = (level > LastLevelOfPart[0] && !progress.IsPartComplete(0)) ||
                          (level > LastLevelOfPart[1] && !progress.IsPartComplete(1));
    return isLocked || std::ranges::count(LastLevelOfPart, level) > 0;
  };
  for (int level = 0; level <= LastLevelOfPart.back(); ++level) {
    if (!isLeftOpen(level)) progress.MarkLevelComplete(level);
  }
}

void CommonCheats::AcquireAllRewards() {
  for (const auto& reward : _services.galleryConfigs.Rewards()) _services.gallery->Unlock(reward.id);
}

void CommonCheats::SetMinimalEcpm(double value) {
  _services.offers.SavedData().minimalEcpm = value;
  _services.offers.SaveData();
}

void CommonCheats::ResetPlayerSegment() {
  _services.user.StartNextSegmentUpdateAndSave({});
  _services.user.SetPlayerSegmentedID("");
}

// The backend refuses the next call, which then refreshes the token.
void CommonCheats::ClearLoginTokenInformation() {
  // The refresh token is handed back unchanged, because the refresh depends on it.
  _services.sessionUpdates.UpdateToken({"null", _services.session.Token().refreshToken});
}

}  // namespace Tilvane
