#pragma once

#include "Features/Modes/Trivia/World/TriviaEntities.h"
#include "Features/Modes/Trivia/World/TriviaEvents.h"
#include "Modules/DataOriented/AssociatedFlags.h"
#include "Modules/DataOriented/SwapEventQueue.h"

namespace Tilvane::Trivia {

// The whole state of one round as the rules see it. It needs no scene.
struct TriviaLogicWorld {
  static constexpr std::uint16_t TileActiveAmount = 12;
  static constexpr std::uint16_t CategoryActiveAmount = 3;

  TriviaLogicWorld(std::uint16_t tileAmount, std::uint16_t categoryAmount);

  auto& Game(this auto& self) { return self.GameStateEntities[0]; }
  auto& Resources(this auto& self) { return self.ResourceEntities[0]; }  // only when hints are enabled

  // The records in a state, and the only ways to change one.
  const auto& Tiles(TriviaTileState state) const { return TileStateAssociatedCollector.GetArray(state); }
  const auto& Tiles(TriviaHintState state) const { return TileHintStateAssociatedCollector.GetArray(state); }
  const auto& Categories(TriviaCategoryState state) const {
    return CategoriesStateAssociatedCollector.GetArray(state);
  }
  void SetTileState(TileHandle tile, TriviaTileState state);
  void SetTileHintState(TileHandle tile, TriviaHintState state);
  void SetCategoryState(CategoryHandle category, TriviaCategoryState state);

  // Ends a tick, and tells whether events wait for the next one.
  bool CleanSwapEventQueues();

  std::uint16_t TileAmount;
  Velmora::StableArray<TriviaTileEntity> TileEntities;
  Velmora::StableArray<TriviaCategoryEntity> CategoryEntities;
  Velmora::StableArray<TriviaGameStateEntity> GameStateEntities{1};
  Velmora::StableArray<TriviaResourceEntity> ResourceEntities{1};
  Velmora::StableArray<TriviaTileContainerEntity> TileContainerEntities{TileActiveAmount};
  Velmora::StableArray<TriviaCategoryContainerEntity> CategoryContainerEntities{CategoryActiveAmount};

  Velmora::SwapEventQueue<TriviaTileEvent, TileEventData> TileEventQueue;
  Velmora::SwapEventQueue<TriviaCategoryEvent, CategoryEventData> CategoryEventQueue;
  Velmora::SwapEventQueue<GameState, GameStateEventData> GameStateEventQueue;
  Velmora::SwapEventQueue<ResourceEvent, ResourceEventData> ResourceEventQueue;

  Velmora::AssociatedFlagCollector<TriviaTileState, TriviaTileEntity> TileStateAssociatedCollector;
  Velmora::AssociatedFlagCollector<TriviaCategoryState, TriviaCategoryEntity>
      CategoriesStateAssociatedCollector;
  Velmora::AssociatedFlagCollector<TriviaHintState, TriviaTileEntity> TileHintStateAssociatedCollector;
};

}  // namespace Tilvane::Trivia
