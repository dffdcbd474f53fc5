#pragma once

#include <cstdint>
#include <functional>

#include "Engine/Core/Signal.h"

namespace Tilvane::Trivia {

enum class GameCommunicationStates : std::uint8_t {
  OnGameInitialized,
  OnGameLost,
  OnGameWon,
  OnGameAdRequested,
  OnGameAdBreakFinished,
  OnGameRvRequested,
  OnGameHintPurchaseSuccess,
  OnGameHintSpendSuccess,
  OnGameShopRequested,
};

// The channel between the systems of a round and the mode's root state.
struct IRootGameEventObserver {
  // Raised by the root state.
  Engine::Signal<bool> OnHealthAdd;   // whether the video for a heart was earned
  Engine::Signal<> OnResourceUpdate;  // coins or hints may have changed outside the round
  Engine::Signal<> OnAdBreakRequested;

  // Answered by the root state: whether the round is being played and no popup, shop or video covers it.
  std::function<bool()> IsTableFree;

  // Raised by the view systems.
  Engine::Signal<GameCommunicationStates> OnGameStateChange;
};

}  // namespace Tilvane::Trivia
