/*
 * Brings the views in line with a restored round, without the animations of normal play for cards,
 * placed words and lost hearts. Everything happens once, in Initialize: styles first, then cards,
 * words and hearts. It reads the restored logic entities and the saved style ids, and changes the
 * view records through the shared steps of ViewSystem.
 */
#include "Features/Modes/Trivia/ViewSystems/LevelSaveDeltaApplyViewSystem.h"

namespace Tilvane::Trivia {

void LevelSaveDeltaApplyViewSystem::Initialize() {
  RestoreStyles();
  RestoreCards();
  RestoreTiles();
  for (const auto& heart : _view.HealthViewEntities | std::views::drop(_logic.Game().HealthAmount)) {
    heart.HealthView->LoseHealthWithoutAnimation();
  }
}

void LevelSaveDeltaApplyViewSystem::RestoreStyles() {
  // Frees every style first, so that afterwards only those named by the save are taken.
  for (const StyleHandle style : _view.CategoryStyleEntities.Handles()) {
    SetCategoryStyleState(style, TriviaContainerState::Available);
  }
  const auto& saved = _logicContext.LevelData.SaveDelta->categories;
  for (const CategoryHandle category : _logic.CategoryEntities.Handles()) {
    TakeStyle(category, {saved.at(category.Index).styleId});
  }
}

// Each place shows the card that came to it last: an open one, or a full one that no card was left to
// replace.
void LevelSaveDeltaApplyViewSystem::RestoreCards() {
  // Pairs compare from the left, so an open card with order 2 beats a full one with order 5;
  // between two full cards the higher order wins.
  const auto rank = [this](CategoryHandle category) {
    const TriviaCategoryEntity& entity = _logic.CategoryEntities[category];
    return std::pair(entity.CategoryState == TriviaCategoryState::Active, entity.OrderIndex);
  };
  for (const CategoryContainerHandle place : _logic.CategoryContainerEntities.Handles()) {
    std::optional<CategoryHandle> shown;
    for (const CategoryHandle category : _logic.CategoryEntities.Handles()) {
      const TriviaCategoryEntity& entity = _logic.CategoryEntities[category];
      if (entity.CategoryState == TriviaCategoryState::Hidden || entity.AssociatedTriviaContainerID != place)
        continue;
      if (!shown || rank(category) > rank(*shown)) shown = category;
    }
    // A place without a candidate stays as it is.
    if (shown) PlaceCard(*shown).Animator().ActivateWithoutAnimation();
  }
}

void LevelSaveDeltaApplyViewSystem::RestoreTiles() {
  for (const TileHandle tile : _logic.Tiles(TriviaTileState::Active)) PutTileViewToContainer(tile, true);
  for (const TileHandle tile : _logic.Tiles(TriviaTileState::Consumed)) {
    auto& freeSlots =
        ViewOf(_logic.TileEntities[tile].TriviaCategoryID).CategoryView->CategoryTileContainerQueue;
    // A word whose card has no free slot left is skipped and keeps its view state.
    if (freeSlots.empty()) continue;
    Engine::SceneObject& slot = *freeSlots.front();
    freeSlots.pop();
    TriviaModeTileView& view = *ViewOf(tile).TileView;
    view.SetInteractable(false);
    // The slot is already popped, so empty() tells whether this word filled the card: with four
    // slots, it is true for the fourth word.
    view.Animator().PutTileToCategoryWithoutAnimation(slot, freeSlots.empty());
    SetTileViewState(tile, TriviaTileState::Consumed);
  }
}

}  // namespace Tilvane::Trivia
