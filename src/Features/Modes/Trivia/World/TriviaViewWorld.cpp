/*
 * Sizes the view tables of a round, ties the state groups to them and swaps the view queues at the
 * end of a tick. The amounts of words, cards, styles and hearts come from the caller, while the
 * single records are sized in the header.
 */
#include "Features/Modes/Trivia/World/TriviaViewWorld.h"

namespace Tilvane::Trivia {

// CompletingCategoryViews is a separate set of flags over the same card views, so a view can be
// marked there whatever its state group.
TriviaViewWorld::TriviaViewWorld(std::uint16_t tileAmount, std::uint16_t categoryAmount,
                                 std::uint16_t styleSettingAmount, std::uint16_t healthAmount)
    : TileViewEntities(tileAmount),
      CategoryViewEntities(categoryAmount),
      CategoryStyleEntities(styleSettingAmount),
      HealthViewEntities(healthAmount),
      CategoryStyleStateCollector({TriviaContainerState::Available, TriviaContainerState::Taken},
                                  CategoryStyleEntities),
      CategoriesViewStateAssociatedCollector(
          {TriviaCategoryState::Hidden, TriviaCategoryState::Active, TriviaCategoryState::Completed},
          CategoryViewEntities),
      CompletingCategoryViews(CategoryViewEntities),
      TileViewStateAssociatedCollector(
          {TriviaTileState::Hidden, TriviaTileState::Active, TriviaTileState::Consumed}, TileViewEntities),
      AdBreakStateAssociatedCollector({TriviaAdBreakState::Disabled, TriviaAdBreakState::Enabled},
                                      AdBreakViewEntities) {}

bool TriviaViewWorld::CleanSwapEventQueues() {
  return Velmora::CleanSwapAll(TileViewEventQueue, CategoryViewEventQueue, AdBreakViewEventQueue,
                               CheatEventQueue);
}

}  // namespace Tilvane::Trivia
