/*
 * Describes a round left in the middle as plain numbers that can be written out and read back.
 * Where the live entities hold handles, these records hold 16-bit numbers. A field is saved
 * through its place in RECORD_FIELDS, so a new one has to be declared and listed there too.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "Features/Modes/Trivia/World/TriviaEntities.h"
#include "Modules/Records/Codec.h"

namespace Tilvane::Trivia {

struct TriviaCategorySaveDelta {
  std::uint16_t orderIndex = 0;
  TriviaCategoryState categoryState = TriviaCategoryState::Created;
  std::uint16_t consumedTilesAmount = 0;
  std::uint16_t expectedTilesAmount = 0;
  std::uint16_t containerId = 0;
  std::uint16_t styleId = 0;

  RECORD_FIELDS(orderIndex, categoryState, consumedTilesAmount, expectedTilesAmount, containerId, styleId)
};

// The hint state of a word has no field here, so a save doesn't carry it.
struct TriviaTileSaveDelta {
  std::uint16_t orderIndex = 0;
  TriviaTileState tileState = TriviaTileState::Created;
  std::uint16_t categoryIndex = 0;
  std::uint16_t containerId = 0;

  RECORD_FIELDS(orderIndex, tileState, categoryIndex, containerId)
};

// The maximum health is not part of the record; only the health that was left is.
struct TriviaGameStateSaveDelta {
  std::uint16_t currentLevelID = 0;
  std::uint16_t currentLevel = 0;
  GameState state = GameState::None;
  std::uint16_t healthAmount = 0;
  std::uint16_t levelProgress = 0;
  std::uint16_t maxLevelProgress = 0;
  bool isRandomLevel = false;
  std::uint16_t hintsUsed = 0;

  RECORD_FIELDS(currentLevelID, currentLevel, state, healthAmount, levelProgress, maxLevelProgress,
                isRandomLevel, hintsUsed)
};

// A round that was left in the middle. The lists are in the order of the level.
struct TriviaLevelSaveDelta {
  std::vector<TriviaCategorySaveDelta> categories;
  std::vector<TriviaTileSaveDelta> tiles;
  TriviaGameStateSaveDelta gameState;

  RECORD_FIELDS(categories, tiles, gameState)
};

}  // namespace Tilvane::Trivia
