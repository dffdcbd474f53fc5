#pragma once

#include <optional>

#include "Features/Modes/Trivia/Rules/LogicSystem.h"

namespace Tilvane::Trivia {

// Keeps the words' hint states and chooses the pair that a hint marks.
class HintLogicSystem : public LogicSystem {
 public:
  static constexpr int HintTilesPerRequestAmount = 2;

  using LogicSystem::LogicSystem;

  void Update() override;

  static bool HasAnyTileToBeHinted(const TriviaLogicWorld& world);

 private:
  void ResetHintStates();
  void RunHintLogic();
  std::optional<TileHandle> TrySelectHintTile(std::optional<CategoryHandle> preferredCategory) const;
  int GetHintPriority(TileHandle tileId) const;
  bool HasPairTile(TileHandle tileId) const;
};

}  // namespace Tilvane::Trivia
