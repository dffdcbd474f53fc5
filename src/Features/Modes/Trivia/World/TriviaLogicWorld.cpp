/*
 * Sizes the tables of a round and sends each change of state through the collector that groups
 * records by that state. A setter hands over the record's own field with the new state; writing
 * the field directly would leave the groups behind.
 */
#include "Features/Modes/Trivia/World/TriviaLogicWorld.h"

namespace Tilvane::Trivia {

// The listed states are the groups that can be asked for. A new record is Created, which is not
// listed, so it is in no group until a setter moves it.
TriviaLogicWorld::TriviaLogicWorld(std::uint16_t tileAmount, std::uint16_t categoryAmount)
    : TileAmount(tileAmount),
      TileEntities(tileAmount),
      CategoryEntities(categoryAmount),
      TileStateAssociatedCollector(
          {TriviaTileState::Active, TriviaTileState::Hidden, TriviaTileState::Consumed}, TileEntities),
      CategoriesStateAssociatedCollector(
          {TriviaCategoryState::Active, TriviaCategoryState::Hidden, TriviaCategoryState::Completed},
          CategoryEntities),
      TileHintStateAssociatedCollector({TriviaHintState::Default, TriviaHintState::Hinted}, TileEntities) {}

void TriviaLogicWorld::SetTileState(TileHandle tile, TriviaTileState state) {
  TileStateAssociatedCollector.SetState(tile, TileEntities[tile].TileState, state);
}

void TriviaLogicWorld::SetTileHintState(TileHandle tile, TriviaHintState state) {
  TileHintStateAssociatedCollector.SetState(tile, TileEntities[tile].TileHintState, state);
}

void TriviaLogicWorld::SetCategoryState(CategoryHandle category, TriviaCategoryState state) {
  CategoriesStateAssociatedCollector.SetState(category, CategoryEntities[category].CategoryState, state);
}

// A new queue has to be added here, or it won't swap with the others.
bool TriviaLogicWorld::CleanSwapEventQueues() {
  return Velmora::CleanSwapAll(GameStateEventQueue, TileEventQueue, CategoryEventQueue, ResourceEventQueue);
}

}  // namespace Tilvane::Trivia
