#pragma once

#include <optional>
#include <vector>

#include "Features/Modes/Trivia/ViewSystems/ViewSystem.h"

namespace Tilvane::Trivia {

// Owns the views of the cards and words: it deals them, turns drags into requests to the rules, plays the
// answers, and replaces a full card by the next one.
class CategoryViewSystem : public ViewSystem {
 public:
  using ViewSystem::ViewSystem;

  void Initialize() override;
  void Update() override;

 private:
  void CreateCard(CategoryHandle category);
  void CreateTile(TileHandle tile);
  void AddRandomAvailableCategoryStyle(CategoryHandle category);

  void HandleCategoryLogicEvent(TriviaCategoryEvent event, CategoryHandle category);
  void HandleTileLogicEvent(TriviaTileEvent event, const TileEventData& data);
  void HandleCategoryViewEvent(TriviaCategoryViewEvent event, CategoryHandle category);
  void HandleTileViewEvent(TriviaTileViewEvent event, const TileViewEventData& data);

  // --- Dragging ---
  void SubscribeOnDragEvent(TileHandle tile);
  void HandleOnBeginDragEvent(TileHandle tile);
  void HandleOnDragEvent(TileHandle tile, Engine::Vec2 position);
  void HandleOnDragEndEvent(TileHandle tile);
  std::vector<TriviaModeCategoryView*> ShownCards() const;

  // --- The answers of the rules ---
  TriviaModeTileView& TakeOutOfPlay(TileHandle tile);
  void PutConsumedTileToContainer(TileHandle tile);
  void PutTileBackToField(TileHandle tile, CategoryHandle droppedOn);

  // --- Cards ---
  void PutCategoryToContainer(CategoryHandle category);
  void CompleteCategory(CategoryHandle category);
  // The card in that state that has the same place as the given one.
  std::optional<CategoryHandle> CardInPlaceOf(CategoryHandle category, TriviaCategoryState state) const;

  // For animations: the views are destroyed only when the frame ends, so they may outlive this system.
  std::function<void()> WhileAlive(std::function<void()> callback) const;

  std::shared_ptr<void> _lifetime = std::make_shared<char>();
  std::vector<ScreenHandle<Engine::Component>> _created;
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane::Trivia
