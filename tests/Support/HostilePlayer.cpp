/*
 * Plays the game with random touches, solving moves and disturbances of the phone, while an audit
 * checks the game's data after each frame. Play picks between a right move and Act, and lets
 * uneven frames pass in between. The state log supplies `_state`, which decides how to solve a
 * move, when the audit may begin and whether the menu is reached. The first finding is kept with
 * the last actions and ends Play. Random choices are drawn from `_random`, so a seed determines
 * them.
 */
#include "Support/HostilePlayer.h"

#include <thread>

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/Screens/UIScreen.h"
#include "Features/Economy/Ads/TestVideoScreen.h"
#include "Features/Modes/Trivia/Views/TriviaModeCategoryView.h"
#include "Features/Modes/Trivia/Views/TriviaModeTileView.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/Logging/LogManager.h"
#include "Platform/Application.h"
#include "Support/AllAds.h"
#include "Support/RecordedAddresses.h"
#include "Support/Sight.h"
#include "Support/TriviaPlayer.h"

namespace Tilvane {

using Engine::Fill;
using Engine::SceneObject;
using Engine::Vec2;

// The game's logger, which is also told of every root state that is entered.
class StateLog : public Velmora::ILogger {
 public:
  bool IsEnabled(Velmora::LogLevel level) const override { return _logger.IsEnabled(level); }
  void Log(Velmora::LogLevel level, const Velmora::LogEntry& entry) override {
    constexpr std::string_view Entered = "Entered state: ";
    // The unfilled text is tested first, and only a match is put together and cut after the
    // prefix. `onEntered` has to be set before the first such entry, since calling an empty
    // std::function throws.
    if (entry.text.starts_with(Entered)) onEntered(entry.ToString().substr(Entered.size()));
    _logger.Log(level, entry);
  }

  std::function<void(std::string)> onEntered;

 private:
  Velmora::ILogger& _logger = Velmora::LogManager::GetLogger();
};

namespace {

constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

// The buttons that lead towards the menu, the most direct first.
constexpr std::array WaysOut{"mainButton", "exit",  "closeButton", "close",          "backButton", "back",
                             "noButton",   "pause", "main-menu",   "continueButton", "continue"};

PlayerSetup AsShipped(PlayerSetup setup) {
  setup.knowsDailyPuzzles = false;
  setup.hasStreakAndChestQuest = setup.hasSeasonalEvents = true;
  // The capture moves the test's own install out before the new one is assigned. That install runs
  // last, so it can still replace what is registered here.
  setup.install = [install = std::move(setup.install)](Engine::ContainerBuilder& builder) {
    UseAllAds(builder);
    builder.Replace<Velmora::AddressOpener, RecordedAddresses>();
    if (install) install(builder);
  };
  return setup;
}

// "PauseScreenWithAudio/mainButton"
std::string PathOf(const SceneObject& button) {
  const UIScreen* screen = button.FindInParents<UIScreen>();
  // A button outside any screen gets a path that begins with the slash.
  return (screen ? screen->Object().Name() : "") + "/" + button.Name();
}

}  // namespace

HostilePlayer::HostilePlayer(int level, PlayerSetup setup)
    : LevelPlayer(1, AsShipped(std::move(setup))), _stateLog(std::make_unique<StateLog>()) {
  _random.Seed(Setup().seed);
  _stateLog->onEntered = [this](std::string state) {
    ++_states[_state = std::move(state)];
    Note("-> " + _state);
  };
  // The base class has been constructed with the install of AsShipped alone, so the state log
  // joins from the Launch below on. `install` needs no check for being empty, because AsShipped
  // always sets it.
  Setup().install = [this, install = std::move(Setup().install)](Engine::ContainerBuilder& builder) {
    builder.Replace<Velmora::ILogger>(*_stateLog);
    install(builder);
  };
  const auto hasStarted = [this] {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the workers of the start-up
    return Find("field") || Find("settingsButton");
  };
  WaitUntil(hasStarted, 60);
  // The level is set in the running game, which is then launched again to start from it.
  if (level > 1) User().UpdateLevelId(level);
  HostilePlayer::Launch();
  WaitUntil(hasStarted, 60);
}

HostilePlayer::~HostilePlayer() { Close(); }

// --- Launches and frames ---

void HostilePlayer::Close() {
  // The data gets a last check unless the game has quit by itself. The audit and the subscription
  // to Quit are let go before the shutdown, so nothing that happens in it sets `_hasQuit`.
  if (!_hasQuit) Report(_audit.Check());
  _audit.Detach();
  _quitting = {};
  Quit();
}

void HostilePlayer::Launch() {
  Close();
  if (std::exchange(_hasQuit, false)) _audit = {};  // the player's data is deleted
  _state.clear();
  // Lets RunFrame attach the audit to the services of the new launch. Unless the game had quit,
  // the audit itself carries on from the launch before.
  _isAudited = false;
  LaunchToMenu();
  _quitting = Get<Velmora::Application>().Quit.Subscribe([this] { _hasQuit = true; });
}

void HostilePlayer::StartOver(int seed) {
  _random.Seed(seed);
  _audit = {};
  _taps.clear();
  _actions.clear();
  _finding.clear();
  // At zero, Play draws a new `_zeal` with its first touch. The tallies `_states` and `_seen`
  // aren't cleared and add up over all starts.
  _touches = 0;
  Launch();
}

void HostilePlayer::RunFrame(double seconds) {
  TheGame().Loop().RunFrame(seconds);
  // The frame may have ended the game, or the start-up may still be under way; in both cases the
  // audit must wait. It is attached once per launch, in the first frame after that.
  if (_hasQuit || _state.empty() || _state == "AppInitializationState") return;
  if (!std::exchange(_isAudited, true)) _audit.Attach(TheGame().Services());
  Report(_audit.Check());
}

// In frames of uneven length, as on a slow phone.
void HostilePlayer::Pass(double seconds) {
  while (seconds > 0 && !_hasQuit) {
    // One frame in four has the normal length, the others 0.1 s. The last is cut to what is left,
    // so the loop ends at exactly zero.
    const double frame = std::min(seconds, Chance(25) ? Engine::Loop::FrameTime : 0.1);
    RunFrame(frame);
    seconds -= frame;
  }
}

void HostilePlayer::Note(const std::string& action) {
  _actions.push_back(action);
  if (_actions.size() > 60) _actions.pop_front();
}

std::string HostilePlayer::LastActions() const {
  std::string text = Fill("After {0} touches, in {1}:", _touches, _state);
  for (const std::string& action : _actions) text += " " + action + ";";
  return text;
}

void HostilePlayer::Report(const std::string& finding) {
  // Later findings are dropped, as they may only follow from the first.
  if (_finding.empty() && !finding.empty()) _finding = finding + "\n" + LastActions();
}

// --- Touching ---

void HostilePlayer::Play(int touches) {
  for (const int end = _touches + touches; _touches < end && _finding.empty();) {
    if (_hasQuit) Launch();
    // The zeal is the percentage of turns that try a right move. It changes about every fifty
    // turns, and 97 is drawn half of the time, so that long stretches of good play reach later
    // levels.
    if (_touches == 0 || Chance(2)) _zeal = std::array{10, 70, 97, 97}[Below(4)];
    if (!Chance(_zeal) || !TrySolvingMove()) Act();
    Pass(std::array{0.0, 0.02, 0.1, 0.3, 0.3, 0.6, 0.6, 1.5}[Below(8)]);
  }
}

void HostilePlayer::Act() {
  if (Find("TestVideoScreen") && Chance(40)) Pass(TestVideoScreen::Seconds + 1);
  const SceneObject* next = Find("WinScreen/next-level");
  // With a zeal of 70 the next level is taken in 35 of 100 turns; otherwise the win screen gets
  // random touches like any other.
  if (next && Chance(_zeal / 2)) return Click(next->CanvasRect().Center());

  // The limits add up: 58 in 100 for one button, 12 for two touches, 10 for a tap, 11 for a drag,
  // 2 for idling, 3 for a held finger and the last 4 for the phone.
  const int dice = Below(100);
  if (dice < 58) {
    Click(AnyButton());
  } else if (dice < 70) {
    const Vec2 first = AnyButton(), second = Chance(40) ? first : AnyButton();
    Note(first == second ? "twice in one frame" : "both in one frame");
    // No frame runs between the two clicks, so the second meets the screen before the game has had
    // a frame to react to the first.
    Click(first);
    Click(second);
  } else if (dice < 80) {
    Note("tap");
    Click(AnyPlace());
  } else if (dice < 91) {
    Note("drag");
    // Drawn in a statement of its own, because the order in which arguments are evaluated isn't
    // fixed and a seed has to give the same drag.
    const Vec2 from = AnyPlace();
    Swipe(from, AnyPlace());
  } else if (dice < 93) {
    Note("idle");
    Pass(Chance(10) ? 300 : 10);  // until a level's time is up, or an animation is over
  } else if (dice < 96) {
    // The finger stays down while the screen changes under it.
    Press(Chance(50) ? AnyButton() : AnyPlace());
    Note("held");
    // Counted by hand, since this touch doesn't go through Click or Swipe.
    ++_touches;
    if (Chance(50)) MoveTo(AnyPlace());
    Chance(20) ? MaltreatPhone() : Pass(1.5);
    Lift();
  } else {
    MaltreatPhone();
  }
}

Vec2 HostilePlayer::AnyPlace() {
  const Engine::Rect canvas = TheGame().Scene().Root().CanvasRect();
  const auto between = [this](float low, float high) {
    return static_cast<float>(_random.NextInt(static_cast<int>(low), static_cast<int>(high)));
  };
  // Braces evaluate x before y, which keeps the draws in a fixed order.
  return {between(canvas.min.x, canvas.max.x), between(canvas.min.y, canvas.max.y)};
}

// Of two buttons the one tapped less often, so that rare ways are taken too.
Vec2 HostilePlayer::AnyButton() {
  const std::vector<SceneObject*> buttons = Buttons();
  // Each choice of a button also counts the screens that are visible at that moment.
  for (const SceneObject* object : Sight::VisibleBelow(TheGame().Scene().Root())) {
    if (object->Find<UIScreen>()) ++_seen[object->Name()];
  }
  if (buttons.empty()) return AnyPlace();
  const auto any = [&] { return buttons[Below(static_cast<int>(buttons.size()))]; };
  const SceneObject* button =
      std::ranges::min({any(), any()}, {}, [this](auto* it) { return _taps[PathOf(*it)]; });
  ++_taps[PathOf(*button)];
  Note(PathOf(*button));
  return button->CanvasRect().Center();
}

void HostilePlayer::Click(Vec2 place) {
  ++_touches;
  Press(place);
  Lift();
}

void HostilePlayer::Swipe(Vec2 from, Vec2 to) {
  ++_touches;
  Press(from);
  // The finger stops halfway and at the end, with a frame at each, so the game sees a movement of
  // 0.1 s and not a jump.
  for (const float part : {0.5f, 1.f}) {
    MoveTo(Mix(from, to, part));
    RunFrame(0.05);
  }
  Lift();
}

// --- Solving ---

bool HostilePlayer::TrySolvingMove() {
  // Other states whose names end in "GameState" are played on the board, except those that begin
  // with "Win". Anywhere else the answer is false and the caller does something else.
  return _state == "TriviaModeGameState"
             ? TryTriviaMove()
             : _state.ends_with("GameState") && !_state.starts_with("Win") && TryBoardMove();
}

bool HostilePlayer::TryBoardMove() {
  const SceneObject* field = Find("field");
  if (!field || Sight::CoverOf(*field) || Level().tileData.empty()) return false;
  const SpecialTiles special{Get<DoubleSidedTileService>().GetSavedDoubleSidedData(Level().levelUniqId)};
  // The move is worked out on a fresh model, made from a copy of the level's present data and the
  // saved sides of its tiles, so the game's own model isn't touched.
  const auto move = FindMove(BoardModel(std::make_shared<Record::LevelData>(Level()), {}, special));
  if (!move) return false;
  // A run of moves is noted once, or it would push everything else out of the 60 actions kept.
  if (_actions.empty() || _actions.back() != "moves") Note("moves");
  move->from == move->to ? Click(PlaceOf(move->from)) : Swipe(PlaceOf(move->from), PlaceOf(move->to));
  return true;
}

bool HostilePlayer::TryTriviaMove() {
  const SceneObject *words = Find("tileContainer"), *cards = Find("categoryContainer");
  if (!words || !cards || Sight::CoverOf(*words)) return false;
  const std::string language = LocalizationGlobal::CurrentLocaleUpper();
  auto& levels = _triviaLevels[language];
  // The levels of a language are read once, when it is first played, and kept.
  if (levels.empty()) levels = TriviaPlayer::LevelsIn(Get<Engine::Catalog>(), language);
  const std::size_t number = Get<Trivia::TriviaProgressDataProvider>().CurrentLevelIndex();
  if (number >= levels.size()) return false;
  const auto& answers = levels[number].PlayfieldWords;

  for (const SceneObject* word : Sight::VisibleBelow(*words)) {
    const auto* tile = word->Find<Trivia::TriviaModeTileView>();
    if (!tile || tile->TileId().Index >= std::ssize(answers)) continue;
    for (const SceneObject* card : Sight::VisibleBelow(*cards)) {
      const auto* category = card->Find<Trivia::TriviaModeCategoryView>();
      if (!category) continue;
      const bool isRight = category->CategoryId().Index == answers[tile->TileId().Index].CategoryIndex;
      // Each wrong card that comes before the right one has a 4 percent chance to be taken. With
      // three of them ahead, about 12 words in 100 go to a wrong category.
      if (!isRight && !Chance(4)) continue;
      Note("word");
      Swipe(word->CanvasPosition(), card->CanvasPosition());
      return true;
    }
  }
  return false;
}

// --- The way out ---

bool HostilePlayer::GoToMenu() {
  constexpr int MostTaps = 12, MostGreetingTaps = 20, MostSeconds = 120;
  Note("to the menu");
  if (Find("field")) Pass(10);  // the pause button does nothing until the last move has been shown
  Counts tried;
  std::string state;
  int taps = 0, greetingTaps = 0;
  for (int second = 0; second < MostSeconds && taps <= MostTaps && greetingTaps <= MostGreetingTaps;
       ++second) {
    if (_hasQuit) Launch();
    Pass(1);
    const bool isInMenu = _state == "MainMenuState";
    // A new state starts with fresh counts, as buttons of the same name may lead elsewhere there.
    if (std::exchange(state, _state) != _state) tried.clear();
    if (isInMenu) taps = 0;  // a greeting may lead into a level
    const SceneObject* settings = Find("MainMenuScreen/settingsButton");
    if (isInMenu && settings && Sight::IsPressable(*settings)) return true;
    if (TryLeavingTap(tried)) {
      // Taps in the menu have a limit of their own, because a row of greetings there shouldn't use
      // up the 12 taps meant for the way to it.
      ++(isInMenu ? greetingTaps : taps);
    } else if (!TrySolvingMove()) {  // a tutorial insists on its move
      Click(AnyPlace());             // "tap to continue"
    }
  }
  Report("The menu is out of reach.");
  return false;
}

bool HostilePlayer::TryLeavingTap(Counts& tried) {
  const std::vector<SceneObject*> buttons = Buttons();
  if (buttons.empty()) return false;
  const auto rank = [&](const SceneObject* button) {
    const auto place = std::ranges::find(WaysOut, button->Name()) - WaysOut.begin();
    // Each tap on a button costs it four places. A mainButton tapped once drops from 0 to 4,
    // behind exit, closeButton and close. Names that aren't in the list start at 11, so they get
    // their turn once the known ones have failed often enough.
    return place + 4 * tried[PathOf(*button)];
  };
  const SceneObject* button = std::ranges::min(buttons, {}, rank);
  ++tried[PathOf(*button)];
  Note(PathOf(*button));
  Click(button->CanvasRect().Center());
  return true;
}

// --- The phone ---

void HostilePlayer::MaltreatPhone() {
  const int dice = Below(100);
  if (dice < 40) {
    Suspend(std::array{1, 1, 20, 5 * Minute, Hour, Day}[Below(6)]);
  } else if (dice < 65) {
    ChangeNetwork();
  } else if (dice < 88) {
    JumpClock();
  } else if (!_hasQuit) {
    Note("kill");
    // Unlike Close, this makes no last check: the game is cut off wherever it is. The clock may
    // then jump while nothing runs.
    _audit.Detach();
    _quitting = {};
    Kill();
    if (Chance(50)) JumpClock();
    Launch();
  }
}

// In the order of the window: no frames run in the background, and the first one after it is long.
void HostilePlayer::Suspend(double seconds) {
  Note(Fill("away for {0} s", seconds));
  Engine::TaskScope events;
  events.Start(TheGame().OnFocus(false));
  events.Start(TheGame().OnPause(true));
  RunFrame(Engine::Loop::FrameTime);
  // The whole absence is a single frame, for a day one of 86400 s.
  RunFrame(seconds);
  events.Start(TheGame().OnPause(false));
  events.Start(TheGame().OnFocus(true));
  // The handlers of the four events get up to 600 frames, a minute of game time, to finish before
  // play goes on.
  for (int frame = 0; frame < 600 && !events.IsIdle(); ++frame) RunFrame(0.1);
}

void HostilePlayer::ChangeNetwork() {
  using enum LocalBackend::Fault;
  SetOnline(Chance(70));
  Note(Setup().isOnline ? "online" : "offline");
  if (LocalBackend* backend = Setup().backend) {
    // Online, three of the six draws are free of faults; offline the backend always refuses.
    // Without a backend only the network changes.
    backend->Misbehave(
        Setup().isOnline ? std::array{None, None, None, ServerError, WebPage, HalfJson}[Below(6)] : Refusing);
    if (Chance(30)) backend->ExpireAccessToken();
  }
}

void HostilePlayer::JumpClock() {
  // Three of the eleven jumps go backwards. One in twenty is twenty times as long, so a day
  // becomes twenty; the longest, 80 days, still fits an int.
  const int seconds =
      std::array{Minute, Hour, Hour, 9 * Hour, Day, Day, Day, 4 * Day, -Hour, -Day, -3 * Day}[Below(11)] *
      (Chance(5) ? 20 : 1);
  Note(Fill("clock {0} s", seconds));
  SkipTime(std::chrono::seconds(seconds));
}

}  // namespace Tilvane
