#include "Features/Modes/Trivia/Rules/LevelSaveDeltaApplySystem.h"

namespace Tilvane::Trivia {

// The level's number, order and sizes are already in the records.
void LevelSaveDeltaApplySystem::Initialize() {
  const TriviaLevelSaveDelta& save = _context.LevelData.SaveDelta.value();
  TriviaGameStateEntity& game = _world.Game();
  game.State = save.gameState.state;
  game.HealthAmount = save.gameState.healthAmount;
  game.LevelProgress = save.gameState.levelProgress;
  game.HintsUsed = save.gameState.hintsUsed;

  for (const CategoryHandle handle : _world.CategoryEntities.Handles()) {
    const TriviaCategorySaveDelta& saved = save.categories.at(handle.Index);
    TriviaCategoryEntity& category = _world.CategoryEntities[handle];
    category.ConsumedTilesAmount = saved.consumedTilesAmount;
    category.AssociatedTriviaContainerID = {saved.containerId};
    _world.SetCategoryState(handle, saved.categoryState);
    // A completed card stays in its place when no other is left to take it.
    if (saved.categoryState != TriviaCategoryState::Hidden)
      _world.CategoryContainerEntities[saved.containerId].IsOccupied = true;
  }
  for (const TileHandle handle : _world.TileEntities.Handles()) {
    const TriviaTileSaveDelta& saved = save.tiles.at(handle.Index);
    _world.TileEntities[handle].AssociatedTriviaContainerID = {saved.containerId};
    _world.SetTileState(handle, saved.tileState);
    if (saved.tileState == TriviaTileState::Active)
      _world.TileContainerEntities[saved.containerId].IsOccupied = true;
  }
}

}  // namespace Tilvane::Trivia
