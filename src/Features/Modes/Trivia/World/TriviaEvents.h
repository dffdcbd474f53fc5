#pragma once

#include <cstdint>

#include "Features/Modes/Trivia/World/TriviaEntities.h"

// The events of the rules. A change of the game state is an event whose kind is the new GameState.
namespace Tilvane::Trivia {

enum class TriviaTileEvent : std::uint8_t {
  OnTileActivated,
  OnTileConsumed,
  OnTileConsumeRequested,
  OnTileConsumeFailed,
  OnTileHintRequested,
};

enum class TriviaCategoryEvent : std::uint8_t {
  OnCategoryCompleteRequested,
  OnCategoryActivated,
  OnCategoryCompleted,
};

enum class ResourceEvent : std::uint8_t {
  OnCurrencyBalanceUpdated,
  OnHintButtonClicked,
  OnHintResourcePurchaseSuccess,
  OnHintSpendBalanceSuccess,
  OnHintSpendFailed,
};

struct TileEventData {
  TileHandle TileID;
  CategoryHandle CategoryID;  // for a drop the card that it was dropped on; 0 in OnTileActivated
  GameState GameStateAtTheMoment = GameState::None;
};

struct CategoryEventData {
  CategoryHandle CategoryId;
};

struct ResourceEventData {
  int CurrencyBalance = 0;
  bool IsBoosterPurchased = false;  // some of the coins spent were bought with money
  int CurrencySpentCount = 0;
};

struct GameStateEventData {};

}  // namespace Tilvane::Trivia
