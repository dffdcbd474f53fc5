#include "Features/Modes/Trivia/Rules/HintLogicSystem.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "Features/Economy/Currency/CurrencyHints.h"

namespace Tilvane::Trivia {

namespace {

constexpr int PriorityBand = 10;

// A word that was placed in this tick loses its hint state only in the next.
auto UnmarkedTiles(const TriviaLogicWorld& world) {
  return world.Tiles(TriviaHintState::Default) | std::views::filter([&world](TileHandle tile) {
           return world.TileEntities[tile].TileState == TriviaTileState::Active;
         });
}

}  // namespace

void HintLogicSystem::Update() {
  for (const auto& [state, _] : _world.GameStateEventQueue) {
    if (state == GameState::Initialized) ResetHintStates();
  }
  for (const auto& [event, _] : _world.ResourceEventQueue) {
    if (event == ResourceEvent::OnHintButtonClicked) UseHint();
  }
  for (const auto& [event, payload] : _world.TileEventQueue) {
    const bool isUnset = _world.TileEntities[payload.TileID].TileHintState == TriviaHintState::None;
    if (event == TriviaTileEvent::OnTileActivated && isUnset)
      _world.SetTileHintState(payload.TileID, TriviaHintState::Default);
    if (event == TriviaTileEvent::OnTileConsumed)
      _world.SetTileHintState(payload.TileID, TriviaHintState::None);
  }
}

void HintLogicSystem::ResetHintStates() {
  for (const TileHandle tile : _world.Tiles(TriviaTileState::Active)) {
    _world.SetTileHintState(tile, TriviaHintState::Default);
  }
  for (const CategoryHandle category : _world.Categories(TriviaCategoryState::Active)) {
    _world.CategoryEntities[category].HintState = TriviaHintState::Default;
  }
}

// Takes a hint from the player's stock, or else buys one. It is paid and marked in one step: by the next
// tick, the last unmarked word could be placed.
void HintLogicSystem::UseHint() {
  constexpr auto Hint = CurrencySinkPreset::HintDefault;
  ICurrencyHints& shop = _context.GameStateData.CurrencyHints;
  IHintStock& stock = _context.ResourceData.HintStock;
  auto& events = _world.ResourceEventQueue;
  const bool mustBuy = stock.HintAmount() == 0;
  if (mustBuy && !shop.CanAfford(Hint)) return events.Add(ResourceEvent::OnHintSpendFailed);
  if (UnmarkedTiles(_world).empty()) return;

  ResourceEventData payment;
  if (mustBuy) {
    const Record::UserResourceBalanceChangeInfo change = shop.Purchase(Hint);
    if (!change.isValid) return events.Add(ResourceEvent::OnHintSpendFailed);
    payment = {.IsBoosterPurchased = change.deltaPaid != 0,
               .CurrencySpentCount = std::abs(change.deltaPaid + change.deltaFree)};
    stock.UpdateColorHintBalance(false);
    events.Add(ResourceEvent::OnHintResourcePurchaseSuccess, payment);
  }
  stock.UpdateColorHintBalance(true);
  ++_world.Game().HintsUsed;
  events.Add(ResourceEvent::OnHintSpendBalanceSuccess, payment);
  RunHintLogic();
}

void HintLogicSystem::RunHintLogic() {
  std::optional<CategoryHandle> category;
  for (int count = 0; count < HintTilesPerRequestAmount; ++count) {
    const std::optional<TileHandle> tile = TrySelectHintTile(category);
    if (!tile) return;
    category = _world.TileEntities[*tile].TriviaCategoryID;
    _world.SetTileHintState(*tile, TriviaHintState::Hinted);
    _world.CategoryEntities[*category].HintState = TriviaHintState::Hinted;
    _world.TileEventQueue.Add(TriviaTileEvent::OnTileHintRequested, {*tile, *category, _world.Game().State});
  }
}

std::optional<TileHandle> HintLogicSystem::TrySelectHintTile(
    std::optional<CategoryHandle> preferredCategory) const {
  std::optional<TileHandle> selected;
  int lowest = std::numeric_limits<int>::max();
  for (const TileHandle tile : UnmarkedTiles(_world)) {
    if (preferredCategory) {
      if (_world.TileEntities[tile].TriviaCategoryID == *preferredCategory) return tile;
    } else if (const int priority = GetHintPriority(tile); priority < lowest) {
      lowest = priority;
      selected = tile;
    }
  }
  return selected;
}

// The lowest wins. The bands, best first: a pair of an open card that had no hint yet, a pair of another open
// card, a pair of a hidden card, a single word. Within a band the choice is random.
int HintLogicSystem::GetHintPriority(TileHandle tileId) const {
  const TriviaCategoryEntity& category =
      _world.CategoryEntities[_world.TileEntities[tileId].TriviaCategoryID];
  int band = 0;
  if (!HasPairTile(tileId)) {
    band = 3;
  } else if (category.CategoryState != TriviaCategoryState::Active) {
    band = 2;
  } else if (category.HintState == TriviaHintState::Hinted) {
    band = 1;
  }
  return _context.GameStateData.Random.NextInt(band * PriorityBand, (band + 1) * PriorityBand);
}

bool HintLogicSystem::HasPairTile(TileHandle tileId) const {
  const CategoryHandle category = _world.TileEntities[tileId].TriviaCategoryID;
  return std::ranges::any_of(UnmarkedTiles(_world), [&](TileHandle other) {
    return other != tileId && _world.TileEntities[other].TriviaCategoryID == category;
  });
}

}  // namespace Tilvane::Trivia
