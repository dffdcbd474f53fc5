/*
 * Places cards and words in the containers of the trivia screen and creates their views from
 * templates. Cards and words start under the reserve object and are given a new parent later,
 * while hearts go straight into the health bar. Containers are addressed by index, in the order of
 * their children in the scene.
 */
#include "Features/Modes/Trivia/Views/TriviaModeGameplayScreen.h"

#include "Engine/Templates/Templates.h"
#include "Features/Modes/Trivia/Views/TriviaModeCategoryView.h"
#include "Features/Modes/Trivia/Views/TriviaModeTileView.h"

namespace Tilvane::Trivia {

void TriviaModeCategoryContainerView::PutCategoryViewToCategoryContainer(TriviaModeCategoryView& categoryView,
                                                                         std::size_t index) const {
  categoryView.Object().SetParent(*Object().Children().at(index));
  // Laid out at once, so that positions and sizes read in the same frame already fit the new
  // parent.
  categoryView.Object().LayOutNow();
}

void TriviaModeTileContainerView::Awake() {
  for (const auto& row : Object().Children()) {
    // Flattens the rows into one list, which fixes the meaning of an index: with six places to a
    // row, index 7 is the second place of the second row.
    for (const auto& container : row->Children()) _containers.push_back(container.get());
  }
}

void TriviaModeTileContainerView::MoveTileToContainer(TriviaModeTileView& tileView, std::size_t index) const {
  tileView.Animator().Fill(*_containers.at(index));
}

void TriviaModeTileContainerView::MoveTileToDragContainer(TriviaModeTileView& tileView) const {
  tileView.Object().SetParent(*_dragContainer, Engine::SceneObject::Keep::PlaceOnScreen);
}

void TriviaModeGameplayScreen::PostAwake() {
  Object().SetAlpha(0);
  // The drag container is looked up from the screen and handed over here. MoveTileToDragContainer
  // dereferences it, so no drag may start earlier.
  TileContainerView()._dragContainer = &Object().Get("dragContainer");
}

TriviaModeCategoryView& TriviaModeGameplayScreen::CreateCategoryView(Engine::Templates& templates) const {
  return *templates.Create("TriviaCategoryView", Object().Get("reserve")).Find<TriviaModeCategoryView>();
}

TriviaModeTileView& TriviaModeGameplayScreen::CreateTileView(Engine::Templates& templates) const {
  return *templates.Create("TriviaTileView", Object().Get("reserve")).Find<TriviaModeTileView>();
}

TriviaModeHealthView& TriviaModeGameplayScreen::CreateHealthView(Engine::Templates& templates) const {
  return *templates.Create("TriviaHealthView", HealthBar().HealthIconContainer())
              .Find<TriviaModeHealthView>();
}

}  // namespace Tilvane::Trivia
