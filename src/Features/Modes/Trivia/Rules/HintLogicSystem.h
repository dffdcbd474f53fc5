#pragma once

#include <optional>

#include "Features/Modes/Trivia/Rules/LogicSystem.h"

namespace Tilvane::Trivia {

// Keeps the words' hint states, and answers the hint button: pays for a hint and marks a pair of words.
class HintLogicSystem : public LogicSystem {
 public:
  static constexpr int HintTilesPerRequestAmount = 2;

  using LogicSystem::LogicSystem;

  void Update() override;

 private:
  void ResetHintStates();
  void UseHint();
  void RunHintLogic();
  std::optional<TileHandle> TrySelectHintTile(std::optional<CategoryHandle> preferredCategory) const;
  int GetHintPriority(TileHandle tileId) const;
  bool HasPairTile(TileHandle tileId) const;
};

}  // namespace Tilvane::Trivia
