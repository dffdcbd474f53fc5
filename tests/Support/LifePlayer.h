#pragma once

#include <random>

#include "Support/Autopilot.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {

// Plays the game as it is shipped, online and with ads, day after day from the first launch, by touches only.
// Each activity starts and ends in the menu, does nothing while its feature is locked, and throws when the
// player is stuck. Set TILVANE_TRACE=1 to see every tap.
class LifePlayer : public LevelPlayer {
 public:
  explicit LifePlayer(PlayerSetup setup = {.date = "2026-11-20 09:00"});

  void Launch() override { LaunchToMenu(); }

  // A day's share of all activities below, which varies with the day. It takes some minutes of the clock.
  void PlayDay(int day);
  // Leaves the game in the background until the beginning of this hour tomorrow.
  void Sleep();
  // The same with the game left open at midnight, on some screen behind the menu.
  void StayUp();

  void GoToMenu();
  void PlayLevels(int count);
  void PlayDailyPuzzle();
  void PlayPictureLevel();
  void PlayTrivia();
  void PlayEvent(int stages);
  void AbandonLevel();  // of any kind; the game stays there, after a few moves
  void AbandonEveryKindOfLevel();
  void LookAround();
  void WatchShopVideo();
  void DoubleAWin();  // of one more level, for a video
  void Buy(const std::string& product);
  void BuyNoAds();                                   // on the win screen of one more level
  void ChangeLanguage(const std::string& language);  // "German"

  Autopilot& Pilot() { return _pilot; }

  Engine::Signal<> BoardOpened;  // before the first move

 private:
  std::chrono::seconds TimeOfDay() const;
  bool Enter(std::string_view menuButton);
  bool Sometimes(unsigned oneIn) { return _whims() % oneIn == 0; }
  void BeginBoard();
  void WinBoard();
  void TryToDouble();
  void MakeFirstMoves(const char* startButton);
  void MakeMove();
  void PlaceTriviaWord();
  void UseHint();

  Autopilot _pilot{*this};
  Engine::Connection _trace;
  std::mt19937 _whims;
};

}  // namespace Tilvane
