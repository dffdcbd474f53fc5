#pragma once

#include <cstdint>

#include "Modules/DataOriented/StableArray.h"

// The records of the rules. The numbers of the enumerations are saved in the progress file.
namespace Tilvane::Trivia {

enum class TriviaTileState : std::uint8_t { Created, Hidden, Active, Consumed };
enum class TriviaCategoryState : std::uint8_t { Created, Hidden, Active, Completed };
enum class TriviaHintState : std::uint8_t { None, Default, Hinted };
enum class GameState : std::uint8_t { None, Initialized, Game, Win, Lose, AdHealth };

struct TriviaTileEntity;
struct TriviaCategoryEntity;
struct TriviaTileViewEntity;
struct TriviaCategoryViewEntity;
struct TriviaCategoryStyleSettingViewEntity;

// One of the twelve places for a word.
struct TriviaTileContainerEntity {
  std::uint16_t ContainerIndex = 0;
  bool IsOccupied = false;
};

// One of the three places for a card.
struct TriviaCategoryContainerEntity {
  std::uint16_t CategoryContainerIndex = 0;
  bool IsOccupied = false;
};

using TileHandle = Velmora::IndexHandle<TriviaTileEntity>;
using CategoryHandle = Velmora::IndexHandle<TriviaCategoryEntity>;
using TileContainerHandle = Velmora::IndexHandle<TriviaTileContainerEntity>;
using CategoryContainerHandle = Velmora::IndexHandle<TriviaCategoryContainerEntity>;
using TileViewHandle = Velmora::IndexHandle<TriviaTileViewEntity>;
using CategoryViewHandle = Velmora::IndexHandle<TriviaCategoryViewEntity>;
using StyleHandle = Velmora::IndexHandle<TriviaCategoryStyleSettingViewEntity>;

// A word.
struct TriviaTileEntity {
  TileViewHandle AssociatedTriviaTileViewID;  // set by the view side
  CategoryHandle TriviaCategoryID;
  TileContainerHandle AssociatedTriviaContainerID;
  TriviaTileState TileState = TriviaTileState::Created;
  TriviaHintState TileHintState = TriviaHintState::None;
  std::uint16_t OrderIndex = 0;  // its position in the level's list of words
};

// A card.
struct TriviaCategoryEntity {
  CategoryViewHandle AssociatedTriviaCategoryViewID;  // set by the view side
  CategoryContainerHandle AssociatedTriviaContainerID;
  StyleHandle AssociatedStyleSettingID;  // set by the view side
  TriviaCategoryState CategoryState = TriviaCategoryState::Created;
  TriviaHintState HintState = TriviaHintState::None;
  std::uint16_t ConsumedTilesAmount = 0;
  std::uint16_t ExpectedTilesAmount = 0;
  std::uint16_t OrderIndex = 0;  // its position in the level's list of categories
};

struct TriviaGameStateEntity {
  std::uint16_t CurrentLevelID = 0;
  std::uint16_t CurrentLevel = 0;
  GameState State = GameState::None;
  bool IsRandomLevel = false;
  bool IsFinishFlowRunning = false;  // set and cleared by the view side
  std::uint16_t HealthAmount = 0;
  std::uint16_t MaxHealthAmount = 0;
  std::uint16_t LevelProgress = 0;  // in words
  std::uint16_t MaxLevelProgress = 0;
  std::uint16_t HintsUsed = 0;
};

// What the hint button shows. The player's record holds the true balance and stock.
struct TriviaResourceEntity {
  int CurrencyBalance = 0;
  int HintCost = 0;
  int HintAmount = 0;
};

}  // namespace Tilvane::Trivia
