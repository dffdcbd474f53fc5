#pragma once

#include "Features/Modes/Trivia/World/TriviaLogicContext.h"
#include "Features/Modes/Trivia/World/TriviaLogicWorld.h"
#include "Modules/DataOriented/CoreSystem.h"

namespace Tilvane::Trivia {

// One round on the rules alone: the logic world, its systems and its save. A placed word, a heart, a hint and
// the win are saved in the frame in which they happen, so the game may be killed after any tick.
class TriviaRound {
 public:
  // Creates the records. The context must outlive the round.
  explicit TriviaRound(const TriviaLogicContext& context);

  TriviaLogicWorld& World() { return _world; }
  const TriviaLogicWorld& World() const { return _world; }
  bool IsPlaying() const { return !_isClosed && _world.Game().State == GameState::Game; }

  // The rules' part of a tick. The caller swaps the event queues when every system has run.
  void Update();

  // Only while the round is played or lost.
  void SaveTriviaGameState();

  // Moves the progress on to the next level, once, and closes the round.
  void CountWin();

  // Nothing is saved or counted any more.
  void Close() { _isClosed = true; }

 private:
  // What must survive a kill; the rest of a save can be derived.
  struct Standing {
    std::uint16_t placedWords = 0, hearts = 0, hintsUsed = 0;
    bool operator==(const Standing&) const = default;
  };

  Standing CurrentStanding() const;
  void SaveChanges();

  TriviaProgressDataProvider& _progress;
  TriviaLogicWorld _world;
  Velmora::SystemList _logicSystems;
  Standing _saved;
  bool _isClosed = false;
  Engine::Connection _healthAdded;
};

}  // namespace Tilvane::Trivia
