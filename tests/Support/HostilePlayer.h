#pragma once

#include <deque>
#include <map>

#include "Features/Modes/Trivia/Content/TriviaLevelConfig.h"
#include "Support/LevelPlayer.h"
#include "Support/RewardAudit.h"

namespace Tilvane {

// Taps and drags at random on whatever is shown, solves boards in between, and maltreats the phone. Every
// feature is on and every ad fills, as for a player. What it does follows from the setup's seed.
class HostilePlayer : public LevelPlayer {
 public:
  using Counts = std::map<std::string, int>;

  // Starts from the save of a player who has reached that level.
  HostilePlayer(int level, PlayerSetup setup);
  ~HostilePlayer() override;

  void Launch() override;
  void Close();  // quits
  // Launches as somebody else, whose files have been put into the data folder.
  void StartOver(int seed);

  // Stops early at a finding.
  void Play(int touches);
  void MaltreatPhone();
  // Closes whatever is open. It is a finding when that takes more than a few taps.
  bool GoToMenu();

  // The first payment without a receipt or dead end, with the actions that led to it; empty for none.
  const std::string& Finding() const { return _finding; }
  std::string LastActions() const;

  int Touches() const { return _touches; }
  const Counts& StatesEntered() const { return _states; }
  const Counts& ObjectsSeen() const { return _seen; }  // screens and popups among them, by name
  const Counts& Payments() const { return _audit.Payments(); }

 private:
  int Below(int end) { return _random.NextInt(0, end); }
  bool Chance(int percent) { return Below(100) < percent; }
  void Note(const std::string& action);
  void Report(const std::string& finding);

  void RunFrame(double seconds);
  void Pass(double seconds);

  void Act();
  Engine::Vec2 AnyPlace();
  Engine::Vec2 AnyButton();
  void Click(Engine::Vec2 place);
  void Swipe(Engine::Vec2 from, Engine::Vec2 to);
  bool TrySolvingMove();
  bool TryBoardMove();
  bool TryTriviaMove();
  bool TryLeavingTap(Counts& tried);

  void Suspend(double seconds);
  void ChangeNetwork();
  void JumpClock();

  Engine::Random _random;
  RewardAudit _audit;
  std::unique_ptr<class StateLog> _stateLog;
  Engine::Connection _quitting;
  bool _hasQuit = false, _isAudited = false;
  std::string _state;  // the root state
  int _zeal = 0;       // the percentage of actions that are solving moves
  std::map<std::string, std::vector<Trivia::TriviaLevelConfig>> _triviaLevels;  // by language

  int _touches = 0;
  Counts _states, _seen, _taps;
  std::deque<std::string> _actions;
  std::string _finding;
};

}  // namespace Tilvane
