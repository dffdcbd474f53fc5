#pragma once

#include "Features/Modes/Trivia/Rules/LogicSystem.h"

namespace Tilvane::Trivia {

// Reveals words and cards in the level's order, judges drops and completes cards.
class CategoryLogicSystem : public LogicSystem {
 public:
  using LogicSystem::LogicSystem;

  void Initialize() override;
  void Update() override;

 private:
  void ActivateAvailableCategory();
  void ActivateAvailableTile();
  void ConsumeTile(TileHandle tileId, CategoryHandle categoryId);
  void AffirmCategoryCompletion(CategoryHandle categoryId);
  void ReleaseCategoryContainer(CategoryHandle categoryId);
};

}  // namespace Tilvane::Trivia
