/*
 * Turns queued word events into lost hearts and progress, and from them decides when play starts,
 * is lost or is won. Its own changes of state go through one setter, which writes the shared game
 * record at once and queues an event for the other systems. Hearts from ads arrive through a
 * subscription instead of the queues.
 */
#include "Features/Modes/Trivia/Rules/GameStateLogicSystem.h"

namespace Tilvane::Trivia {

void GameStateLogicSystem::Initialize() {
  _healthAdded = _context.GameStateData.RootGameEventObserver.OnHealthAdd.Subscribe(
      [this](bool isEarned) { OnHealthAdd(isEarned); });
  const auto level = static_cast<std::uint16_t>(_context.LevelData.RawLevelData.LevelNumber);
  _world.GameStateEntities.Add({.CurrentLevelID = level,
                                .CurrentLevel = level,
                                .IsRandomLevel = _context.LevelData.IsRandomLevel,
                                .HealthAmount = _context.RemoteConfig.HealthAmount,
                                .MaxHealthAmount = _context.RemoteConfig.HealthAmount,
                                .MaxLevelProgress = _world.TileAmount});
  // Needs the record added above. A restored save overwrites State afterwards, but this event
  // stays queued, so a continued round also gets it.
  SetGameState(GameState::Initialized);
}

void GameStateLogicSystem::Update() {
  for (const auto& [event, payload] : _world.TileEventQueue) {
    if (event == TriviaTileEvent::OnTileConsumeFailed) OnWrongDrop(payload.CategoryID);
    if (event == TriviaTileEvent::OnTileConsumed) OnRightDrop();
  }
  for (const auto& [state, _] : _world.GameStateEventQueue) {
    // A lost round resumes here too: AdHealth is only ever queued, and reading it sets the state
    // back to Game.
    if (state != GameState::Initialized && state != GameState::AdHealth) continue;
    if (_world.Game().State != GameState::Win) SetGameState(GameState::Game);
  }
}

// The heart is given at once, so that it can be saved with the video's end. The event only reports it.
void GameStateLogicSystem::OnHealthAdd(bool adWatchedSuccessfully) {
  if (!adWatchedSuccessfully) return;
  ++_world.Game().HealthAmount;
  _world.GameStateEventQueue.Add(GameState::AdHealth);
}

void GameStateLogicSystem::OnWrongDrop(CategoryHandle categoryId) {
  TriviaGameStateEntity& game = _world.Game();
  if (game.State != GameState::Game) return;
  if (_world.CategoryEntities[categoryId].CategoryState == TriviaCategoryState::Completed) return;
  // From 3 hearts, the third wrong drop takes 1 to 0 and sets Lose at once, so later failures in
  // the same queue stop at the state check above.
  if (game.HealthAmount > 0) --game.HealthAmount;
  if (game.HealthAmount == 0) SetGameState(GameState::Lose);
}

void GameStateLogicSystem::OnRightDrop() {
  TriviaGameStateEntity& game = _world.Game();
  // MaxLevelProgress is the number of words: with 12, the twelfth placed word raises 11 to 12 and
  // wins.
  if (++game.LevelProgress == game.MaxLevelProgress) SetGameState(GameState::Win);
}

void GameStateLogicSystem::SetGameState(GameState newState) {
  _world.Game().State = newState;
  _world.GameStateEventQueue.Add(newState);
}

}  // namespace Tilvane::Trivia
