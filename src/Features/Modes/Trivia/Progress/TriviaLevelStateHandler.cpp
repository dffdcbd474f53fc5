/*
 * Turns a running round into a save record and fits a stored record back to its level. Saving
 * copies the world's entities in list order. Fitting hides all cards and words, replays the words
 * that the save calls consumed under the limits of the table, and only then hands out places,
 * since these depend on which records end up active. The game fields are set last.
 */
#include "Features/Modes/Trivia/Progress/TriviaLevelStateHandler.h"

#include <algorithm>
#include <utility>

#include "Features/Modes/Trivia/World/TriviaLogicWorld.h"

namespace Tilvane::Trivia {

namespace {

// The limits come from the world, so a replayed round never has more open cards or words than a
// live one.
constexpr auto TilePlaces = TriviaLogicWorld::TileActiveAmount;
constexpr auto CategoryPlaces = TriviaLogicWorld::CategoryActiveAmount;

// The file names neither the language nor the words, but each level deals its words in an order of its own.
bool IsOfLevel(const TriviaLevelSaveDelta& save, const TriviaLevelConfig& level) {
  // Equal lengths are part of the match, and later steps rely on them to index the save and the
  // level by the same position. Words are compared by their card, in order: a save with cards 0,
  // 1, 0 does not fit a level with 0, 0, 1.
  return save.categories.size() == level.Categories.size() &&
         std::ranges::equal(save.tiles, level.PlayfieldWords, {}, &TriviaTileSaveDelta::categoryIndex,
                            &TriviaWordToCategoryConfig::CategoryIndex);
}

// Counts and order indexes are rebuilt from list positions and the level, so damaged values can't
// be used as an index later. Place and style ids stay as saved until they are checked further on.
void TakeBackAllWords(TriviaLevelSaveDelta& round, const TriviaLevelConfig& level) {
  for (std::uint16_t index = 0; TriviaCategorySaveDelta & category : round.categories) {
    category.categoryState = TriviaCategoryState::Hidden;
    category.consumedTilesAmount = 0;
    category.expectedTilesAmount = level.Categories[index].CategoryWordAmount;
    category.orderIndex = index++;
  }
  for (std::uint16_t index = 0; TriviaTileSaveDelta & tile : round.tiles) {
    tile.tileState = TriviaTileState::Hidden;
    tile.orderIndex = index++;
  }
  round.gameState.levelProgress = 0;
}

// Opens hidden records from the front of the list until the given number is active. With four
// places and three active records, only the first hidden one opens. Records that are consumed or
// completed are passed over and take no place.
template <class Record, class State>
void Reveal(std::vector<Record>& records, State Record::* state, int places) {
  auto free = places - std::ranges::count(records, State::Active, state);
  for (Record& record : records) {
    if (record.*state == State::Hidden && free-- > 0) record.*state = State::Active;
  }
}

// Plays the saved words again, so a word that can't have been on the table with its card open is not placed.
void PlaceSavedWords(TriviaLevelSaveDelta& round, const TriviaLevelSaveDelta& save) {
  // The flag is read and cleared at once, so another pass runs only if the last one placed a word.
  // That word may have freed a place or completed a card, which lets the next pass open more. Each
  // repeat needs a newly consumed word, so the loop ends.
  for (bool hasPlaced = true; std::exchange(hasPlaced, false);) {
    Reveal(round.categories, &TriviaCategorySaveDelta::categoryState, CategoryPlaces);
    Reveal(round.tiles, &TriviaTileSaveDelta::tileState, TilePlaces);
    for (TriviaTileSaveDelta& tile : round.tiles) {
      const TriviaTileSaveDelta& saved = save.tiles[tile.orderIndex];
      TriviaCategorySaveDelta& category = round.categories.at(tile.categoryIndex);
      // A saved word whose card is still hidden is left for a later pass, when completed cards may
      // have made room for it.
      if (saved.tileState != TriviaTileState::Consumed || tile.tileState != TriviaTileState::Active ||
          category.categoryState != TriviaCategoryState::Active) {
        continue;
      }
      tile.tileState = TriviaTileState::Consumed;
      // A card that expects three words completes on the third. It is then no longer active, so
      // the next pass opens another card in its stead.
      if (++category.consumedTilesAmount == category.expectedTilesAmount) {
        category.categoryState = TriviaCategoryState::Completed;
      }
      ++round.gameState.levelProgress;
      hasPlaced = true;
    }
  }
}

// What was on the table keeps its place; whatever is new, or has no place of its own, takes the first free
// one.
template <class Record, class State>
void AssignPlaces(std::vector<Record>& records, const std::vector<Record>& savedRecords,
                  State Record::* state, std::size_t places) {
  std::vector<bool> isTaken(places);
  std::vector<Record*> unplaced;
  for (Record& record : records) {
    // This comes before the check for active records, so hidden and finished ones get a valid id
    // too. It also keeps the lookups in isTaken within range.
    if (record.containerId >= places) record.containerId = 0;
    if (record.*state != State::Active) continue;
    // If two active words were both saved on place 2, the first in the list keeps it and the
    // second is moved.
    if (savedRecords[record.orderIndex].*state == State::Active && !isTaken[record.containerId]) {
      isTaken[record.containerId] = true;
    } else {
      unplaced.push_back(&record);
    }
  }
  // New places are given only after all kept ones are known, or a new record could take the place
  // of a later one in the list. The search finds a place because no more records are active than
  // there are places.
  for (Record* record : unplaced) {
    record->containerId = static_cast<std::uint16_t>(std::ranges::find(isTaken, false) - isTaken.begin());
    isTaken[record->containerId] = true;
  }
}

}  // namespace

// Handles are stored as plain indexes, and the list order matters: a save is matched to its level
// by position.
TriviaLevelSaveDelta TriviaLevelStateHandler::CreateSaveFromState(const TriviaLogicWorld& world) {
  const TriviaGameStateEntity& game = world.Game();
  TriviaLevelSaveDelta save{.gameState = {.currentLevelID = game.CurrentLevelID,
                                          .currentLevel = game.CurrentLevel,
                                          .state = game.State,
                                          .healthAmount = game.HealthAmount,
                                          .levelProgress = game.LevelProgress,
                                          .maxLevelProgress = game.MaxLevelProgress,
                                          .isRandomLevel = game.IsRandomLevel,
                                          .hintsUsed = game.HintsUsed}};
  for (const TriviaCategoryEntity& category : world.CategoryEntities) {
    save.categories.push_back({.orderIndex = category.OrderIndex,
                               .categoryState = category.CategoryState,
                               .consumedTilesAmount = category.ConsumedTilesAmount,
                               .expectedTilesAmount = category.ExpectedTilesAmount,
                               .containerId = category.AssociatedTriviaContainerID.Index,
                               .styleId = category.AssociatedStyleSettingID.Index});
  }
  for (const TriviaTileEntity& tile : world.TileEntities) {
    save.tiles.push_back({.orderIndex = tile.OrderIndex,
                          .tileState = tile.TileState,
                          .categoryIndex = tile.TriviaCategoryID.Index,
                          .containerId = tile.AssociatedTriviaContainerID.Index});
  }
  return save;
}

std::optional<TriviaLevelSaveDelta> TriviaLevelStateHandler::FitSaveToLevel(const TriviaLevelSaveDelta& save,
                                                                            const TriviaLevelConfig& level,
                                                                            std::uint16_t maxHealthAmount,
                                                                            std::size_t styleSettingAmount) {
  if (save.gameState.healthAmount == 0 || !IsOfLevel(save, level)) return {};

  TriviaLevelSaveDelta round = save;
  TakeBackAllWords(round, level);
  PlaceSavedWords(round, save);
  // All words are placed, so nothing is left to play. A level without words ends here as well.
  if (round.gameState.levelProgress == round.tiles.size()) return {};

  AssignPlaces(round.categories, save.categories, &TriviaCategorySaveDelta::categoryState, CategoryPlaces);
  AssignPlaces(round.tiles, save.tiles, &TriviaTileSaveDelta::tileState, TilePlaces);
  for (TriviaCategorySaveDelta& category : round.categories) {
    if (category.styleId >= styleSettingAmount) category.styleId = 0;
  }
  TriviaGameStateSaveDelta& game = round.gameState;
  game.state = GameState::Game;
  game.currentLevelID = game.currentLevel = static_cast<std::uint16_t>(level.LevelNumber);
  game.maxLevelProgress = static_cast<std::uint16_t>(round.tiles.size());
  // Five saved hearts with a maximum of three become three, while two stay two.
  game.healthAmount = std::min(game.healthAmount, maxHealthAmount);
  return round;
}

}  // namespace Tilvane::Trivia
