/*
 * Plays the game as a person would over many days, going through the buttons on the screen. Each
 * activity starts from the menu, enters through one of its buttons, plays, and returns with
 * GoToMenu, so activities can follow one another in different orders. Boards go through
 * BeginBoard, MakeMove and WinBoard, while trivia has its own loop around PlaceTriviaWord. PlayDay
 * combines activities, and Sleep and StayUp move the clock between days. Being unable to go on is
 * reported by an exception that describes the screen.
 */
#include "Support/LifePlayer.h"

#include <iostream>

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Modes/Trivia/Views/TriviaModeCategoryView.h"
#include "Features/Modes/Trivia/Views/TriviaModeTileView.h"
#include "Support/AllAds.h"
#include "Support/Environment.h"
#include "Support/Sight.h"
#include "Support/TriviaPlayer.h"

namespace Tilvane {

using namespace std::chrono_literals;
using Engine::SceneObject;

namespace {

// Long enough for the popups that follow a win to begin.
constexpr double WinQuietSeconds = 4;
// Counts rounds of the loop, including those that only wait, so a board that hangs ends in an
// exception too.
constexpr int MostMoves = 400;

// The menu's button, and the one that starts a level on the screen behind it.
constexpr std::pair<const char*, const char*> WaysToPlay[] = {{"play", nullptr},
                                                              {"PictureLevelWidgetButton", nullptr},
                                                              {"genericGameModesButtonView", nullptr},
                                                              {"dailyBanner", "playButton"},
                                                              {"eventsBanner", "greenButton"}};

PlayerSetup WithAllFeatures(PlayerSetup setup) {
  setup.isOnline = setup.hasStreakAndChestQuest = setup.hasSeasonalEvents = true;
  setup.knowsDailyPuzzles = false;
  // The previous install is moved into the capture before the new one is assigned, so it is
  // wrapped and not lost. It runs after UseAllAds.
  setup.install = [install = std::move(setup.install)](Engine::ContainerBuilder& builder) {
    UseAllAds(builder);
    if (install) install(builder);
  };
  return setup;
}

}  // namespace

LifePlayer::LifePlayer(PlayerSetup setup)
    : LevelPlayer(1, WithAllFeatures(std::move(setup))), _whims(static_cast<unsigned>(Setup().seed)) {
  // Without the variable, nothing is subscribed and nothing is printed.
  if (!FromEnvironment("TILVANE_TRACE", 0)) return;
  _trace = _pilot.Tapped.Subscribe([this](std::string_view button) {
    std::cout << "Level " << User().LevelNum() << ": " << button << '\n';
  });
}

void LifePlayer::PlayDay(int day) {
  GoToMenu();
  // Every other weekend is long enough to win a race.
  PlayLevels(day % 14 == 8 ? 11 : 4);
  // The activities have different periods, so their combinations vary from day to day. Day 12, for
  // example, has four levels, the daily puzzle, a picture level, the event and a look around, but
  // no trivia and no shop video.
  if (day % 5 != 4) PlayDailyPuzzle();
  if (day % 4 == 0) PlayPictureLevel();
  if (day % 4 == 1) PlayTrivia();
  PlayEvent(3);
  if (day % 3 == 2) WatchShopVideo();
  if (day % 3 == 0) LookAround();
}

void LifePlayer::Sleep() {
  Engine::TaskScope phone;
  phone.Start(TheGame().OnPause(true));
  Wait(0.1);
  // Wakes on the full hour, so that less than an hour of play doesn't make each day start later.
  // Going to sleep at 20:30 skips 23:30 hours, to 20:00 the next day.
  SkipTime(24h - TimeOfDay() % 1h);
  phone.Start(TheGame().OnPause(false));
  Wait(0.5);
}

// Crosses midnight with a randomly chosen screen open and the game not paused. If the menu doesn't
// offer that entrance, midnight comes in the menu.
void LifePlayer::StayUp() {
  static constexpr const char* Entrances[] = {"play",
                                              "PictureLevelWidgetButton",
                                              "genericGameModesButtonView",
                                              "dailyBanner",
                                              "eventsBanner",
                                              "leagueWidgetButton",
                                              "libraryButton",
                                              "streakWidgetButton",
                                              "ChestQuestWidgetButton",
                                              "settingsButton",
                                              "currencyButton",
                                              "RaceWidgetButton"};
  GoToMenu();
  Enter(Entrances[_whims() % std::size(Entrances)]);
  const std::chrono::seconds evening = TimeOfDay();
  // From 20:30 this skips 3:30 hours to midnight, runs the game for two seconds into the new day,
  // then skips 20 hours. The next day so begins at about 20:00, as it does after Sleep.
  SkipTime(24h - evening);
  _pilot.Pass(2);
  SkipTime(evening - evening % 1h);
}

// The remainder of the wall clock by a whole day: 90061 seconds give 3661, which is 01:01:01.
std::chrono::seconds LifePlayer::TimeOfDay() const {
  return std::chrono::seconds(static_cast<std::int64_t>(TheGame().Loop().WallTime().Now())) % 24h;
}

void LifePlayer::GoToMenu() {
  if (!_pilot.ReachMenu()) throw std::runtime_error("The menu can't be reached. " + _pilot.Describe());
}

bool LifePlayer::Enter(std::string_view menuButton) {
  if (!_pilot.CanPress(menuButton)) return false;
  _pilot.Use(menuButton);
  _pilot.Pass(1);
  // The settings button can be pressed only while the menu is in front, so if it still can, the
  // tap has led nowhere.
  return !_pilot.CanPress("settingsButton");
}

// --- Ways to play ---

void LifePlayer::PlayLevels(int count) {
  _pilot.Use("play");
  for (;; _pilot.Use("next-level")) {
    WinBoard();
    // Checked after the win, so the last win screen is left through the menu and not through its
    // next button. The count must be at least 1, as 0 would become -1 and never end the loop.
    if (--count == 0) break;
  }
  GoToMenu();
}

void LifePlayer::PlayDailyPuzzle() {
  if (!Enter("dailyBanner")) return;
  _pilot.Use("playButton", 1);
  // A win may lead to another board, so this goes on until the screen of the daily challenges is
  // back.
  do {
    WinBoard();
    _pilot.Use("next-level");
    _pilot.DismissPopupsUntil([this] { return !Find("WinScreen"); });
  } while (!Find("DailyChallengesScreen"));
  GoToMenu();
}

void LifePlayer::PlayPictureLevel() {
  if (!Enter("PictureLevelWidgetButton")) return;
  WinBoard();
  GoToMenu();
}

void LifePlayer::PlayEvent(int stages) {
  if (!Enter("eventsBanner")) return;
  for (; stages > 0; --stages) {
    // After a win either the event's screen appears or the next board opens at once. Only the
    // former needs the green button, and when that can't be pressed there is no stage left to
    // play.
    _pilot.DismissPopupsUntil(
        [this] { return _pilot.CanPress("EventScreen/back") || _pilot.CanPress("pause"); });
    if (Find("EventScreen")) {
      if (!_pilot.CanPress("greenButton")) break;
      _pilot.Use("greenButton", 1);
    }
    WinBoard();
    _pilot.Use("next-level");
    _pilot.DismissPopupsUntil([this] { return !Find("WinScreen"); });
  }
  GoToMenu();
}

void LifePlayer::PlayTrivia() {
  if (!Enter("genericGameModesButtonView")) return;
  const auto& progress = Get<Trivia::TriviaProgressDataProvider>();
  // The win is recognised by this total going up, since trivia doesn't end on the WinScreen that
  // WinBoard looks for.
  const int level = progress.GetTotalLevelCompleted();
  _pilot.Reach("pause", 2);
  BoardOpened();
  UseHint();
  for (int move = 0; progress.GetTotalLevelCompleted() == level; ++move) {
    if (move == MostMoves) throw std::runtime_error("Trivia can't be won. " + _pilot.Describe());
    if (_pilot.Reach("pause")) PlaceTriviaWord();
    _pilot.Pass(0.6);
  }
  GoToMenu();
}

// Drags one word onto the card of its category, then returns. The solution comes from the level's
// content, which maps the tile's index to a category index. Does nothing when no visible word has
// a visible card that fits.
void LifePlayer::PlaceTriviaWord() {
  const auto levels =
      TriviaPlayer::LevelsIn(Get<Engine::Catalog>(), LocalizationGlobal::CurrentLocaleUpper());
  const int index = Get<Trivia::TriviaProgressDataProvider>().CurrentLevelIndex();
  // An index past the end means the last level: 12 of 10 levels becomes 9.
  const auto& words = levels.at(std::clamp(index, 0, static_cast<int>(levels.size()) - 1)).PlayfieldWords;
  for (const SceneObject* word : Sight::VisibleBelow(*Find("tileContainer"))) {
    const auto* wordView = word->Find<Trivia::TriviaModeTileView>();
    if (!wordView) continue;
    for (const SceneObject* card : Sight::VisibleBelow(*Find("categoryContainer"))) {
      const auto* cardView = card->Find<Trivia::TriviaModeCategoryView>();
      if (!cardView || cardView->CategoryId().Index != words.at(wordView->TileId().Index).CategoryIndex)
        continue;
      // Read before the press, because the card may move or go during the frames that follow.
      const Engine::Vec2 target = card->CanvasPosition();
      Press(word->CanvasPosition());
      _pilot.Pass(0.1);
      MoveTo(target);
      _pilot.Pass(0.1);
      return Lift();
    }
  }
}

// --- The board ---

void LifePlayer::BeginBoard() {
  if (!_pilot.Reach("pause", 1.5)) throw std::runtime_error("No level has begun. " + _pilot.Describe());
  BoardOpened();
}

// Ends on the win screen. An impatient player does not wait for its popups.
void LifePlayer::WinBoard() {
  BeginBoard();
  if (Sometimes(3)) UseHint();
  if (Sometimes(25)) {
    for (const char* button : {"pause", "askRestartButton", "restartButton"}) {
      _pilot.Use(button);
      _pilot.Pass(0.5);
    }
    // The restart opens the board anew, so it has to be awaited and announced again.
    BeginBoard();
  }
  for (int move = 0; !Find("WinScreen"); ++move) {
    if (move == MostMoves) throw std::runtime_error("The level can't be won. " + _pilot.Describe());
    MakeMove();
  }
  _pilot.Reach("next-level", Sometimes(3) ? 0 : WinQuietSeconds);
  if (Sometimes(7)) TryToDouble();
}

void LifePlayer::TryToDouble() {
  if (!_pilot.CanPress("double")) return;
  _pilot.Use("double");
  _pilot.Pass(0.5);
  _pilot.Reach("next-level", Sometimes(3) ? 0 : WinQuietSeconds);
}

// Leaves the level open after a few moves, without going back to the menu, so that the caller
// decides how it is interrupted. Where a second button starts the level, the player sometimes
// stops in front of it.
void LifePlayer::AbandonLevel() {
  const auto [entrance, start] = WaysToPlay[_whims() % std::size(WaysToPlay)];
  if (Enter(entrance) && !(start && Sometimes(3))) MakeFirstMoves(start);
}

void LifePlayer::AbandonEveryKindOfLevel() {
  for (const auto [entrance, start] : WaysToPlay) {
    if (Enter(entrance)) MakeFirstMoves(start);
    GoToMenu();
  }
}

// A null button means that the entrance has already opened the level.
void LifePlayer::MakeFirstMoves(const char* startButton) {
  if (startButton) {
    if (!_pilot.CanPress(startButton)) return;
    _pilot.Use(startButton);
  }
  BeginBoard();
  for (int move = 0; move < 4; ++move) Find("TriviaGameScreen") ? PlaceTriviaWord() : MakeMove();
  // A level that was abandoned before may be won now, which its win screen reports.
  if (Find("field") && Level().IsLevelComplete()) _pilot.Reach("next-level");
}

// Makes one move, or waits a second if there is none to make, as while a finished board gives way
// to its win screen. Callers therefore repeat it until the state they want is reached.
void LifePlayer::MakeMove() {
  if (!_pilot.DismissPopupsUntil([this] { return _pilot.CanPress("pause") || Find("WinScreen"); }))
    throw std::runtime_error("The level does not go on. " + _pilot.Describe());
  const auto move = Find("field") && !Level().IsLevelComplete() ? FindMove(Board()) : std::nullopt;
  if (!move) return _pilot.Pass(1);
  const int solved = Level().CompletedTotalCategoryCount();
  const Engine::Vec2 target = PlaceOf(move->to);
  // Serves taps as well: when both places are the same, the finger is lifted where it was pressed.
  Press(PlaceOf(move->from));
  MoveTo(target);
  _pilot.Pass(0.1);
  Lift();
  _pilot.Pass(0.4);
  // Solving a category takes longer to settle, so the move lasts 0.1 + 0.4 + 1.5 = 2 seconds
  // instead of 0.5. The field is looked up again because it may have gone in the meantime.
  if (Find("field") && Level().CompletedTotalCategoryCount() > solved) _pilot.Pass(1.5);
}

// From the stock, for coins or for a video, as the button offers.
void LifePlayer::UseHint() {
  if (!_pilot.CanPress("ShowColorHint")) return;
  _pilot.Use("ShowColorHint");
  _pilot.Reach("pause", 1);
}

// --- The menu ---

void LifePlayer::LookAround() {
  for (const char* button : {"streakWidgetButton", "ChestQuestWidgetButton", "RaceWidgetButton",
                             "leagueWidgetButton", "rewardsGalleryButton", "libraryButton"}) {
    // Each entrance is tried from the menu, hence the return after every visit. Those not offered
    // today are skipped.
    if (!Enter(button)) continue;
    if (_pilot.CanPress("LibraryScreen/prize")) _pilot.Use("prize");
    GoToMenu();
  }
}

void LifePlayer::WatchShopVideo() {
  if (!Enter("currencyButton")) return;
  if (_pilot.CanPress("videoButton")) _pilot.Use("videoButton");
  _pilot.Pass(1);
  GoToMenu();
}

void LifePlayer::DoubleAWin() {
  _pilot.Use("play");
  WinBoard();
  // WinBoard may have doubled this win by itself. If the button is no longer there, this does
  // nothing.
  TryToDouble();
  GoToMenu();
}

void LifePlayer::Buy(const std::string& product) {
  _pilot.Use("currencyButton");
  _pilot.Pass(1);
  // The path picks the button within that product's entry, as others may have a button of the same
  // name.
  _pilot.Use(product + "/buyButton");
  _pilot.Pass(1);
  GoToMenu();
}

// The offer is opened from the win screen, so a level has to be won first.
void LifePlayer::BuyNoAds() {
  _pilot.Use("play");
  WinBoard();
  _pilot.Use("no-ads");
  _pilot.Pass(1);
  _pilot.Use("purchaseButton");
  _pilot.Pass(1);
  GoToMenu();
}

void LifePlayer::ChangeLanguage(const std::string& language) {
  // The language is itself the name of a button. c_str() gives all elements one type, without
  // which the list would not compile.
  for (const std::string& button : {"settingsButton", "languageButton", language.c_str(), "applyButton"}) {
    Tap(button);
    _pilot.Pass(0.5);
  }
  GoToMenu();
}

}  // namespace Tilvane
