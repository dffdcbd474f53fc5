/*
 * Builds the rule systems over one logic world, runs them in a fixed order and writes the progress
 * whenever the round's standing has changed. After each update, and after a heart from an ad, the
 * current standing is compared with the last saved one. A difference leads either to a save of the
 * round or, when all words are placed, to the counted win. Closing the round stops both.
 */
#include "Features/Modes/Trivia/Rules/TriviaRound.h"

#include "Features/Modes/Trivia/Progress/TriviaLevelStateHandler.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Modes/Trivia/Rules/CategoryLogicSystem.h"
#include "Features/Modes/Trivia/Rules/GameStateLogicSystem.h"
#include "Features/Modes/Trivia/Rules/HintLogicSystem.h"
#include "Features/Modes/Trivia/Rules/LevelSaveDeltaApplySystem.h"
#include "Features/Modes/Trivia/Rules/ResourceLogicSystem.h"

namespace Tilvane::Trivia {

namespace {

// The order is also the order of Initialize and Update. The save system comes last because it
// writes over records that the others add, such as the game record. The two hint systems are
// created together or not at all.
Velmora::SystemList CreateLogicSystems(TriviaLogicWorld& world, const TriviaLogicContext& context) {
  Velmora::SystemList systems;
  systems.push_back(std::make_unique<CategoryLogicSystem>(world, context));
  systems.push_back(std::make_unique<GameStateLogicSystem>(world, context));
  if (context.ResourceData.HintEnabled) {
    systems.push_back(std::make_unique<ResourceLogicSystem>(world, context));
    systems.push_back(std::make_unique<HintLogicSystem>(world, context));
  }
  if (context.LevelData.HasSaveDelta())
    systems.push_back(std::make_unique<LevelSaveDeltaApplySystem>(world, context));
  return systems;
}

}  // namespace

// The systems keep a reference to _world, so _world must stay declared before _logicSystems: it is
// then built first and destroyed last.
TriviaRound::TriviaRound(const TriviaLogicContext& context)
    : _progress(context.UserData.ProgressDataProvider),
      _world(static_cast<std::uint16_t>(context.LevelData.RawLevelData.PlayfieldWords.size()),
             static_cast<std::uint16_t>(context.LevelData.RawLevelData.CategoriesAmount)),
      _logicSystems(CreateLogicSystems(_world, context)) {
  for (const auto& system : _logicSystems) system->Initialize();
  // Taken after Initialize, so a restored round counts as already saved until something changes.
  _saved = CurrentStanding();
  // Subscribed after the system that adds the heart.
  _healthAdded =
      context.GameStateData.RootGameEventObserver.OnHealthAdd.Subscribe([this](bool) { SaveChanges(); });
}

void TriviaRound::Update() {
  // The systems still finish the tick in which Win is set; they are dropped at the start of the
  // next one.
  if (_world.Game().State == GameState::Win) _logicSystems.clear();
  for (const auto& system : _logicSystems) system->Update();
  SaveChanges();
}

void TriviaRound::SaveTriviaGameState() {
  const GameState state = _world.Game().State;
  // An early return leaves _saved as it was, so SaveChanges tries again in the next tick.
  if (_isClosed || (state != GameState::Game && state != GameState::Lose)) return;
  _progress.SaveCurrentLevelState(TriviaLevelStateHandler::CreateSaveFromState(_world));
  _saved = CurrentStanding();
}

void TriviaRound::CountWin() {
  // The flag is set and tested in one step, so a second call does nothing, and neither does a call
  // after Close.
  if (std::exchange(_isClosed, true)) return;
  _progress.SetLevelContinueStatus(false);
  _progress.CompleteLevelAndSave(_progress.CurrentLevelIndex());
}

TriviaRound::Standing TriviaRound::CurrentStanding() const {
  // Words are counted by tile state and not by LevelProgress, which moves only when
  // GameStateLogicSystem reads the OnTileConsumed event.
  return {_world.Tiles(TriviaTileState::Consumed).Length(), _world.Game().HealthAmount,
          _world.Game().HintsUsed};
}

void TriviaRound::SaveChanges() {
  const Standing standing = CurrentStanding();
  if (standing == _saved) return;
  // The win is counted with the last word, without waiting for GameState::Win: with 20 words,
  // going from 18 to 19 saves the round, and going to 20 counts the win. _saved isn't updated
  // then, so this branch is reached again in later ticks, where CountWin returns at once.
  if (standing.placedWords == _world.TileAmount) {
    CountWin();
  } else {
    SaveTriviaGameState();
  }
}

}  // namespace Tilvane::Trivia
