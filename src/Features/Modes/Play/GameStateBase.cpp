/*
 * Carries one attempt at a level from loading to leaving. OnEnter builds the screens, the board
 * with its field, and the picture countdown, then subscribes to the events that drive the rest. A
 * win leads to the win screen, a restart to a new state of the same kind, and the pause screen's
 * main button to wherever GoToMain points. Clocks and input are held through shared pointers:
 * _pause holds while the pause screen is open, _stop once the attempt is over, and nothing here
 * resets _stop.
 */
#include "Features/Modes/Play/GameStateBase.h"

#include "Engine/Core/EnumName.h"
#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Modes/PictureLevels/PictureLevelTimerController.h"
#include "Features/Modes/Play/LevelAds.h"
#include "Features/Modes/Play/TimeOffer.h"
#include "Features/Puzzle/Pause/PauseScreen.h"
#include "Features/Puzzle/Tutorials/LevelTutorials.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

namespace Words = AnalyticsConstants;

namespace {

constexpr float TimeForWin = 1.5f;
constexpr const char* DefaultLevelSize = "6x4";
constexpr const char* PauseScreenWithAudioKey = "PauseScreenWithAudio";
constexpr const char* PauseScreenPlacement = "PauseScreen";
constexpr const char* GameExitReason = "game_exit";

// Picture levels have a background of their own.
std::string ScreenOf(const LevelInfo& level) {
  if (level.size.empty()) {
    Logger().Error(
        "CoreGameState InitializeScreen failed to get _levelLoaderProvider.GetCurrentLevelSize, it's empty");
  }
  // An empty size is logged but still playable as 6x4. Only that size has a picture variant: a 6x4
  // picture level gives "Game_6x4_PL", a picture level of another size just "Game_" and its size.
  const std::string size = level.size.empty() ? DefaultLevelSize : level.size;
  return "Game_" + size + (level.pictureLevel && size == DefaultLevelSize ? "_PL" : "");
}

// The address is taken by value because the coroutine needs it again after the wait, for the error
// text.
template <class View>
Engine::Task<ScreenHandle<View>> Load(IScreenService& screens, std::string address, ScreenLocation location) {
  auto screen = co_await screens.LoadScreenAssetAsync<View>(address, location);
  if (!screen) throw std::runtime_error("The level's screen \"" + address + "\" can't be loaded.");
  co_return screen;
}

GameplayScreen::Title TitleOf(const CoreStatePayload& level, UserDataProvider& user, bool isHard) {
  const Record::PictureLevelsData& pictures = user.UserData().pictureLevelsData;
  switch (level.levelType) {
    case LevelType::Picture: return {pictures.levelId, pictures.isRandomLevel, isHard};
    // Event levels count from 0, so level 0 is titled 1.
    case LevelType::Events: return {level.levelNumber + 1, false, isHard};
    default: return {user.LevelNumInMap(), user.IsRandomLevel(), isHard};
  }
}

}  // namespace

GameStateBase::GameStateBase(Services& services)
    : _services(services), _screenService(services.factory.Create<IScreenService>()) {}

// Defined here because the header only declares LevelAds, LevelTutorials and
// PictureLevelTimerController, and their unique_ptr members need the full types to be destroyed.
GameStateBase::~GameStateBase() = default;

// --- Entering and leaving ---

Engine::Task<> GameStateBase::OnEnter(CoreStatePayload payload) {
  _payload = std::move(payload);
  std::optional<LevelInfo> level = GetNextLevelData();
  // Checked before a screen is loaded, so a missing level costs no loading.
  if (!level) throw std::runtime_error("There is no level to play.");
  _currentLevelInfo = std::move(*level);

  // Each step needs the one before: the field is built on the screen and the board, and the
  // picture countdown on the field and a container of the screen.
  co_await InitializeScreens();
  InitializeField();
  InitializePictureLevelTimer();
  const auto pause = Field().PauseTimers();  // or else time could run out before anything listens for it
  // The pause taken above lasts until this function ends, so the clocks are still held while
  // OnFieldReady waits and until Subscribe has run.
  co_await OnFieldReady();
  _services.league.UpdateIsActiveForWin();
  RunAnalyticsCallback();
  Subscribe();
  _services.sounds.Play(SfxPresetId::LevelStart);
  _tutorials = _services.factory.Create<LevelTutorials>();
  _tutorials->Accompany(Field(), *_board);
  Field().UpdateBoosterView();
}

Engine::Task<> GameStateBase::InitializeScreens() {
  _gameplayScreen = co_await Load<GameplayScreen>(*_screenService, ScreenOf(_currentLevelInfo),
                                                  ScreenLocation::MainContainer);
  if (_payload.isSkippingScreenAnimation) Screen().SkipAnimation();
  // Among the popups, so that its scrim also covers the coin counter.
  _pauseScreen =
      co_await Load<PauseScreen>(*_screenService, PauseScreenWithAudioKey, ScreenLocation::PopupContainer);
}

void GameStateBase::InitializeField() {
  _board = LoadLevel(_currentLevelInfo);
  Screen().Initialize(TitleOf(_payload, _services.user, IsHardLevel()), _board->Level());
  _gameFieldHandler = _services.factory.Create<GameFieldHandler>();
  Field().Initialize(
      {Screen(), *_board, _payload.levelType, _payload.levelNumber, _payload.analyticLevelStatus});
  _ads = _services.factory.Create<LevelAds>();
  _ads->Initialize(Screen(), Field());
}

void GameStateBase::InitializePictureLevelTimer() {
  // Created for every kind of level, also those without a countdown, so Subscribe can connect to
  // its restart signal without a check.
  _pictureLevelTimer = _services.factory.Create<PictureLevelTimerController>();
  // The saved time belongs to the saved board, which a changed level can't take up.
  const bool isResumed = _payload.hasLevelProgress && _services.loader.IsResumed();
  // If the payload promises progress but the loader did not resume the board, the countdown starts
  // from the full limit and waits for the first move.
  _pictureLevelTimer->InitializePictureLevelTimer(_currentLevelInfo, isResumed,
                                                  Screen().PictureLevelUpperContainer(), Field());
}

// An exception from the callback is logged and goes no further, so failing analytics can't keep
// the level from starting.
void GameStateBase::RunAnalyticsCallback() const {
  try {
    if (_payload.analyticsCallback) _payload.analyticsCallback();
  } catch (const std::exception& error) {
    Logger().Error("Error while calling callback for game state, {0}", error.what());
  }
}

void GameStateBase::Subscribe() {
  // Keeps each connection in _connections, so that OnExit can cut them all at once.
  const auto on = [this](auto& event, auto handler) { _connections.push_back(event.Subscribe(handler)); };
  on(Field().CompleteCategory, std::bind_front(&GameStateBase::CategoryCompleteHandler, this));
  on(Field().LevelWon, [this] { OnLevelWon(); });
  on(Field().CompleteLevel, [this] { _work.Start(ProcessToWinScreen()); });
  on(Field().FailedLevel, [this] { OnFail(); });
  // Restarting after the picture time ran out counts as a fail, with a reason; restarting from the
  // pause screen below counts as quitting, without one.
  on(_pictureLevelTimer->RestartButtonClick, [this] { RestartLevel(Words::OutOfTimeKey, Words::FailKey); });
  on(Screen().PauseButtonClick, [this] { OnPauseButtonClick(); });
  on(Screen().TimerButtonClick, [this] { OnTimeButtonClick(); });
  on(_pauseScreen->CloseButtonClick, [this] { ClosePause(); });
  on(_pauseScreen->MainButtonClick, [this] { OnMainButtonClick(); });
  on(_pauseScreen->RestartButtonClick, [this] { RestartLevel("", Words::QuitKey); });
  on(_pauseScreen->WinButtonClick, [this] {
    ClosePause();
    Field().OnCompleteLevel();
  });
}

Engine::Task<> GameStateBase::OnExit() {
  // Connections go before the tasks are cancelled, so that no event can start a new task in
  // between.
  StopPlaying();
  _connections.clear();
  _timePopup.Cancel();
  _work.Cancel();
  _tutorials.reset();
  co_return;
}

// The screen stays for an ad or a transition, but nothing happens on it any more.
void GameStateBase::StopPlaying() {
  // A restart stops play first and OnExit calls this again; the second call changes nothing.
  if (_stop) return;
  // The new hold is taken before ClosePause gives up its own, so the clocks don't run for a moment
  // between the two.
  _stop = Stop{.clocks = Field().PauseTimers(), .input = Field().DragAndDrop().Block()};
  _ads->Stop();
  if (_pause) ClosePause();
}

// Leaving cancels this wait, so it only ends when the requested state could not be entered. A solved or
// stopped board would be a dead end.
Engine::Task<> GameStateBase::GoToMainIfNotLeft() {
  co_await _services.notifier.EndOfTransition();
  GoToMain();
}

// --- Winning ---

void GameStateBase::CategoryCompleteHandler(const std::string& categoryName, bool isLevelComplete) {
  // Until the level is complete, each category gets a freshly prepared event. After that the one
  // prepared in OnLevelWon is reused, because the record by then describes the next level.
  if (!Field().IsLevelComplete()) _categoryEvent = _services.tracker.PrepareCategoryEvent(_payload);
  _categoryEvent.categoryName = categoryName;
  _categoryEvent.categoryType = Field().GetCategoryType(categoryName);
  _categoryEvent.categoryIndex = _services.user.GetCategoryIndex(categoryName);
  _categoryEvent.hintUsed = Field().HintsUsedBeforeComplete();
  _services.analytics.SendCompleteCategoryEvent(_categoryEvent);
  _ads->OnCategoryComplete(isLevelComplete);
}

void GameStateBase::OnLevelWon() {
  // The last categories are shown and reported after the record has moved on to the next level.
  _categoryEvent = _services.tracker.PrepareCategoryEvent(_payload);
  _ads->Stop();
  // Counted at the win itself and not in ProcessToWinScreen, so leaving during the celebration
  // does not lose it.
  _services.winCounter.Count(_payload, *_board);
}

Engine::Task<> GameStateBase::ProcessToWinScreen() {
  Screen().Celebrate();
  // Leaves 1.5 seconds of game time for the celebration.
  co_await _services.loop.GameTime().Delay(TimeForWin);
  // A long absence may be leading to the menu already; leaving cancels this wait.
  co_await _services.notifier.EndOfTransition();
  _services.notifier.RequestWinLevel(BuildWinPayload());
  co_await GoToMainIfNotLeft();
}

WinStatePayload GameStateBase::BuildWinPayload() const {
  const Record::LevelData& level = _board->Level();
  return {.analyticLevelStatus = _payload.analyticLevelStatus,
          .hintUsed = HintsUsed(BoosterType::ShowColorHint),
          .isAnagramLevel = _services.tracker.IsCipherActive(CipherWordsType::Anagram),
          .isBlankLevel = _services.tracker.IsCipherActive(CipherWordsType::Blanks),
          .isHardLevel = IsHardLevel(),
          .size = level.size,
          .categories = level.CategoryCountWithExtra(),
          .categoriesLeft = level.categoriesAvailableInitially,
          .hintCipherUsed = HintsUsed(CipherWordBoosterType()),
          .cipherType = std::string(Engine::NameOf(_services.cipherWords.Type())),
          .hintCipherCount = _services.cipherWords.HintsCount(),
          .categoryHintsUse = HintsUsed(BoosterType::CategoryHint),
          .categoryHintEnabled = Configs().application.categoryHintEnabled,
          .pictureTimerHintsUse = HintsUsed(BoosterType::PictureTimerHint),
          .coreStatePayload = _payload};
}

// --- The time limit ---

void GameStateBase::OnFail() { _timePopup.Start(ShowTimePopup(true)); }

void GameStateBase::OnTimeButtonClick() {
  const Record::LevelData& level = _board->Level();
  // Without a limit, or with an unlimited one, there is no time to offer, so the button does
  // nothing.
  if (!level.IsTimerEnabled() || level.IsTimerInfinite()) return;
  // The idle check keeps a second click from opening another offer while one is showing.
  if (_timePopup.IsIdle() && !Field().IsInProcess()) _timePopup.Start(ShowTimePopup(false));
}

Engine::Task<> GameStateBase::ShowTimePopup(bool isOutOfTime) {
  // Held by the coroutine itself, so the clocks are released when it finishes or is cancelled.
  const auto pause = Field().PauseTimers();
  const auto offer = _services.factory.Create<TimeOffer>();
  // Skipping is for hard levels of the default sequence from the second attempt on: levelAttempt 1
  // does not allow it, 2 does. It is also offered only when the time has run out, not after a
  // click on the timer.
  const bool canSkip =
      _payload.levelType == LevelType::Default && IsHardLevel() && _board->Level().levelAttempt > 1;
  switch (co_await offer->Show(_payload, Field(), isOutOfTime, isOutOfTime && canSkip)) {
    case LimitationResult::Restart: RestartLevel(Words::OutOfTimeKey, Words::FailKey); break;
    case LimitationResult::Skip: Field().OnCompleteLevel(); break;
    // Neither needs more here: the pause ends with this function and play goes on.
    case LimitationResult::Get:
    case LimitationResult::Cancel: break;
  }
}

// --- Pause, restart and leaving ---

void GameStateBase::OnPauseButtonClick() {
  // A set _pause also means that the pause screen is open, so a second click is ignored.
  if (Field().IsInProcess() || _pause) return;
  _pause = Pause{.clocks = Field().PauseTimers(), .coinCounter = _ads->BlockCoinCounter(&*_pauseScreen)};
  _services.sounds.Play(SfxPresetId::PopupOpened);
  _pauseScreen->Object().Work().Start(_pauseScreen->Show(_payload.levelType));
}

void GameStateBase::ClosePause() {
  // Gives the clocks back at once, without waiting for the screen to hide. When StopPlaying calls
  // this, _stop already holds them and they stay still.
  _pause.reset();
  _pauseScreen->Object().Work().Start(_pauseScreen->ForceHide());
}

void GameStateBase::OnMainButtonClick() {
  StopPlaying();
  // The ad is only started here, not waited for as in a restart, and the way out is requested
  // right after it.
  _ads->StartMainMenuInterstitial();
  SendFinishLevel({.placement = PauseScreenPlacement, .reason = GameExitReason, .result = Words::QuitKey});
  _services.user.UpdateLevelTime(0, true);
  GoToMain();
}

void GameStateBase::RestartLevel(const std::string& analyticsReason, const std::string& result) {
  // The pause screen and both out-of-time popups can ask for a restart; once the attempt has been
  // stopped, further requests are dropped.
  if (!_stop) _work.Start(RestartLevelAsync(analyticsReason, result));
}

// The strings are taken by value so that the coroutine owns them and does not depend on the
// caller's.
Engine::Task<> GameStateBase::RestartLevelAsync(std::string analyticsReason, std::string result) {
  StopPlaying();
  // Sent before the attempt count goes up, so that it reports the attempt that is ending.
  SendFinishLevel({.placement = Words::RestartKey, .reason = analyticsReason, .result = result});
  co_await _ads->ShowRestartInterstitial();
  // The order matters from here on: the attempt is counted first, the seed is then set from the
  // raised number, and only then is the new state requested, which will load its board with them.
  Field().OnResetLevel();
  _services.user.IncreaseLevelAttempts();
  _services.loader.UpdateSeed(_services.user.LevelData()->levelAttempt);
  co_await RequestLevelRestart();
  co_await GoToMainIfNotLeft();
}

CoreStatePayload GameStateBase::RestartPayload(int levelNumber) const {
  // Starts from a full copy, so a field not set below, such as the level type, carries over to the
  // next attempt.
  CoreStatePayload payload = _payload;
  payload.levelNumber = levelNumber;
  payload.hasLevelProgress = payload.isSkippingScreenAnimation = false;
  payload.analyticLevelStatus = AnalyticLevelStatus::Continue;
  payload.isPictureLevel = _currentLevelInfo.pictureLevel;
  payload.isTextLevel = _currentLevelInfo.textLevel;
  // Left in place, it could run the earlier start's callback a second time when the next state is
  // entered.
  payload.analyticsCallback = nullptr;
  return payload;
}

void GameStateBase::SendFinishLevel(LevelEnd end) {
  end.hintsUsed = HintsUsed(BoosterType::ShowColorHint);
  end.cipherHintsUsed = HintsUsed(CipherWordBoosterType());
  end.categoryHintsUsed = HintsUsed(BoosterType::CategoryHint);
  end.timerHintsUsed = HintsUsed(BoosterType::PictureTimerHint);
  _services.tracker.SendFinishLevel(_payload, end);
}

// --- About the level ---

bool GameStateBase::IsHardLevel() const {
  // Both the level's flag and the config switch are needed. Turning the switch off takes away the
  // hard title, the skip offer and the mark in the win payload together.
  return _currentLevelInfo.hardLevel && Configs().application.hardLevelsEnabled;
}

int GameStateBase::HintsUsed(BoosterType type) const {
  // A type missing from the map was not used and counts as 0; find looks it up without adding an
  // entry.
  const auto used = Field().HintUsed.find(type);
  return used == Field().HintUsed.end() ? 0 : used->second;
}

BoosterType GameStateBase::CipherWordBoosterType() const {
  // Every type but Anagram counts as Blanks, so a new cipher type with a booster of its own needs
  // a case here, or its hints are missing from the win payload and the finish event.
  return _services.cipherWords.Type() == CipherWordsType::Anagram ? BoosterType::Anagram
                                                                  : BoosterType::Blanks;
}

}  // namespace Tilvane
