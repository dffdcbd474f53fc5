/*
 * Deals cards and words onto a limited number of places and judges the words dropped on cards.
 * Initialize fills the world with places, cards and words, the latter two hidden. Update then
 * works from the event queues: the start of the game fills the table, a right word frees its place
 * and asks for a check of its card, and a completed card gives up its place to the next hidden
 * one. Results go back into the same queues.
 */
#include "Features/Modes/Trivia/Rules/CategoryLogicSystem.h"

#include <algorithm>

namespace Tilvane::Trivia {

namespace {

// The caller has made sure that there is one.
template <class Container>
Velmora::IndexHandle<Container> OccupyFirstFree(Velmora::StableArray<Container>& containers) {
  const auto free = std::ranges::find(containers, false, &Container::IsOccupied);
  const auto handle = containers.ToIndexHandle(static_cast<std::size_t>(free - containers.begin()));
  containers[handle].IsOccupied = true;
  return handle;
}

}  // namespace

void CategoryLogicSystem::Initialize() {
  for (std::uint16_t index = 0; index < TriviaLogicWorld::CategoryActiveAmount; ++index) {
    _world.CategoryContainerEntities.Add({.CategoryContainerIndex = index});
  }
  for (std::uint16_t index = 0; index < TriviaLogicWorld::TileActiveAmount; ++index) {
    _world.TileContainerEntities.Add({.ContainerIndex = index});
  }
  const TriviaLevelConfig& level = _context.LevelData.RawLevelData;
  for (const TriviaCategoryConfig& config : level.Categories) {
    // The length is read before the card is added, so the first card gets order index 0 and the
    // next one 1.
    const CategoryHandle category = _world.CategoryEntities.Add(
        {.ExpectedTilesAmount = config.CategoryWordAmount, .OrderIndex = _world.CategoryEntities.Length()});
    _world.SetCategoryState(category, TriviaCategoryState::Hidden);
  }
  for (const TriviaWordToCategoryConfig& word : level.PlayfieldWords) {
    // The level's category index is used directly as a handle. This holds because the cards were
    // added before, in the level's order, and needs a world that had no cards yet.
    const TileHandle tile = _world.TileEntities.Add(
        {.TriviaCategoryID = {word.CategoryIndex}, .OrderIndex = _world.TileEntities.Length()});
    _world.SetTileState(tile, TriviaTileState::Hidden);
  }
}

void CategoryLogicSystem::Update() {
  for (const auto& [state, _] : _world.GameStateEventQueue) {
    if (state != GameState::Initialized) continue;
    ActivateAvailableCategory();
    ActivateAvailableTile();
  }
  for (const auto& [event, payload] : _world.CategoryEventQueue) {
    if (event == TriviaCategoryEvent::OnCategoryCompleteRequested)
      AffirmCategoryCompletion(payload.CategoryId);
    if (event == TriviaCategoryEvent::OnCategoryCompleted) ReleaseCategoryContainer(payload.CategoryId);
  }
  for (const auto& [event, payload] : _world.TileEventQueue) {
    // Only a right word leads to a refill, since a wrong one stays on its place.
    if (event == TriviaTileEvent::OnTileConsumed) ActivateAvailableTile();
    if (event == TriviaTileEvent::OnTileConsumeRequested) ConsumeTile(payload.TileID, payload.CategoryID);
  }
}

// A completed card holds its place until it is released a tick later, so this counts places and not open
// cards.
void CategoryLogicSystem::ActivateAvailableCategory() {
  auto free =
      std::ranges::count(_world.CategoryContainerEntities, false, &TriviaCategoryContainerEntity::IsOccupied);
  for (const CategoryHandle handle : _world.CategoryEntities.Handles()) {
    TriviaCategoryEntity& category = _world.CategoryEntities[handle];
    if (category.CategoryState != TriviaCategoryState::Hidden) continue;
    // With two free places the first two hidden cards open and the third one ends the loop. The
    // count drops only for hidden cards, because the others are skipped above.
    if (free-- == 0) return;
    category.AssociatedTriviaContainerID = OccupyFirstFree(_world.CategoryContainerEntities);
    _world.SetCategoryState(handle, TriviaCategoryState::Active);
    _world.CategoryEventQueue.Add(TriviaCategoryEvent::OnCategoryActivated, {handle});
  }
}

void CategoryLogicSystem::ActivateAvailableTile() {
  for (const TileHandle handle : _world.TileEntities.Handles()) {
    // Counted anew for every word, as each activation adds one. Counting active words is enough to
    // know that a place is free, because ConsumeTile frees the place together with the change of
    // state. Cards differ, since theirs is freed later.
    if (_world.Tiles(TriviaTileState::Active).Length() == TriviaLogicWorld::TileActiveAmount) return;
    TriviaTileEntity& tile = _world.TileEntities[handle];
    if (tile.TileState != TriviaTileState::Hidden) continue;
    tile.AssociatedTriviaContainerID = OccupyFirstFree(_world.TileContainerEntities);
    _world.SetTileState(handle, TriviaTileState::Active);
    _world.TileEventQueue.Add(TriviaTileEvent::OnTileActivated,
                              {.TileID = handle, .GameStateAtTheMoment = _world.Game().State});
  }
}

void CategoryLogicSystem::ConsumeTile(TileHandle tileId, CategoryHandle categoryId) {
  const TriviaTileEntity& tile = _world.TileEntities[tileId];
  if (tile.TileState != TriviaTileState::Active) return;  // or else a word could count twice
  // A wrong card changes neither the word nor the counts. The word stays active, and only the
  // failure event tells of the attempt.
  const bool isRight = tile.TriviaCategoryID == categoryId;
  if (isRight) {
    _world.SetTileState(tileId, TriviaTileState::Consumed);
    ++_world.CategoryEntities[categoryId].ConsumedTilesAmount;
    _world.TileContainerEntities[tile.AssociatedTriviaContainerID].IsOccupied = false;
    // Every right word asks for the check, and AffirmCategoryCompletion decides whether it was the
    // last. The count must be raised before that check reads it.
    _world.CategoryEventQueue.Add(TriviaCategoryEvent::OnCategoryCompleteRequested, {categoryId});
  }
  _world.TileEventQueue.Add(isRight ? TriviaTileEvent::OnTileConsumed : TriviaTileEvent::OnTileConsumeFailed,
                            {tileId, categoryId, _world.Game().State});
}

void CategoryLogicSystem::AffirmCategoryCompletion(CategoryHandle categoryId) {
  const TriviaCategoryEntity& category = _world.CategoryEntities[categoryId];
  // Called twice when the card's last two words are judged in one tick.
  if (category.CategoryState == TriviaCategoryState::Completed) return;
  // A card with four of its five words stays open, and the request has no effect.
  if (category.ConsumedTilesAmount != category.ExpectedTilesAmount) return;
  _world.SetCategoryState(categoryId, TriviaCategoryState::Completed);
  _world.CategoryEventQueue.Add(TriviaCategoryEvent::OnCategoryCompleted, {categoryId});
}

// Frees the place before looking for a new card, or the search would still count it as occupied.
// When no hidden card is left, the place stays empty.
void CategoryLogicSystem::ReleaseCategoryContainer(CategoryHandle categoryId) {
  _world.CategoryContainerEntities[_world.CategoryEntities[categoryId].AssociatedTriviaContainerID]
      .IsOccupied = false;
  ActivateAvailableCategory();
}

}  // namespace Tilvane::Trivia
