/*
 * Holds the steps by which view systems move between the two worlds. A logic entity stores the
 * handle of its view record, so the lookups start from a logic handle and end at the view. State
 * changes go through the collectors, which are given the record's current state along with the new
 * one. The placing methods read the place from the logic entity, set the view state and then move
 * the view.
 */
#include "Features/Modes/Trivia/ViewSystems/ViewSystem.h"

namespace Tilvane::Trivia {

TriviaTileViewEntity& ViewSystem::ViewOf(TileHandle tile) const {
  return _view.TileViewEntities[_logic.TileEntities[tile].AssociatedTriviaTileViewID];
}

TriviaCategoryViewEntity& ViewSystem::ViewOf(CategoryHandle category) const {
  return _view.CategoryViewEntities[_logic.CategoryEntities[category].AssociatedTriviaCategoryViewID];
}

void ViewSystem::SetTileViewState(TileHandle tile, TriviaTileState state) const {
  _view.TileViewStateAssociatedCollector.SetState(_logic.TileEntities[tile].AssociatedTriviaTileViewID,
                                                  ViewOf(tile).PreviousTileViewState, state);
}

void ViewSystem::SetCategoryViewState(CategoryHandle category, TriviaCategoryState state) const {
  _view.CategoriesViewStateAssociatedCollector.SetState(
      _logic.CategoryEntities[category].AssociatedTriviaCategoryViewID,
      ViewOf(category).PreviousCategoryViewState, state);
}

void ViewSystem::SetCategoryStyleState(StyleHandle style, TriviaContainerState state) const {
  _view.CategoryStyleStateCollector.SetState(style, _view.CategoryStyleEntities[style].State, state);
}

// Doesn't release a style that the category held before; a caller that replaces one has to do
// that, as RestoreStyles does by freeing all styles first.
void ViewSystem::TakeStyle(CategoryHandle category, StyleHandle style) const {
  _logic.CategoryEntities[category].AssociatedStyleSettingID = style;
  SetCategoryStyleState(style, TriviaContainerState::Taken);
  ViewOf(category).CategoryView->InitializeCategoryStyle(_view.CategoryStyleEntities[style].StyleSetting);
}

// Starts no animation. The card is returned so that the caller can choose how it appears.
TriviaModeCategoryView& ViewSystem::PlaceCard(CategoryHandle category) const {
  const CategoryContainerHandle container = _logic.CategoryEntities[category].AssociatedTriviaContainerID;
  TriviaModeCategoryView& card = *ViewOf(category).CategoryView;
  SetCategoryViewState(category, TriviaCategoryState::Active);
  _screen.CategoryContainerView().PutCategoryViewToCategoryContainer(
      card, _logic.CategoryContainerEntities[container].CategoryContainerIndex);
  return card;
}

void ViewSystem::PutTileViewToContainer(TileHandle tile, bool isStaggered) const {
  TriviaTileViewEntity& view = ViewOf(tile);
  // The view keeps its own copy of the place, which FieldSlotOf reads, so a later change in the
  // logic entity doesn't move that slot.
  view.TriviaTileContainerID = _logic.TileEntities[tile].AssociatedTriviaContainerID;
  const std::uint16_t index = _logic.TileContainerEntities[view.TriviaTileContainerID].ContainerIndex;
  SetTileViewState(tile, TriviaTileState::Active);
  _screen.TileContainerView().MoveTileToContainer(*view.TileView, index);
  TriviaTileAnimator& animator = view.TileView->Animator();
  // The delayed variant gets the index of the place, so words dealt together can be told apart by
  // it.
  isStaggered ? animator.PlayTileAppearAnimationWithDelay(index) : animator.PlayTileAppearAnimation();
}

Engine::SceneObject& ViewSystem::FieldSlotOf(TileHandle tile) const {
  const std::uint16_t index = _logic.TileContainerEntities[ViewOf(tile).TriviaTileContainerID].ContainerIndex;
  return *_screen.TileContainerView().TriviaModeTileContainers().at(index);
}

}  // namespace Tilvane::Trivia
