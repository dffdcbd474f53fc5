/*
 * Connects a word's touch handling, its two labels and its animator, and finds the card that it is
 * dropped on. Awake creates the drag handler and the animator, so Initialize and the accessors
 * depend on it having run.
 */
#include "Features/Modes/Trivia/Views/TriviaModeTileView.h"

#include "Features/Modes/Trivia/Views/TriviaModeCategoryView.h"
#include "Features/Puzzle/Board/TileWord.h"

namespace Tilvane::Trivia {

void TriviaModeTileView::Awake() {
  _dragHandler.emplace(*Object().Find<Engine::TouchArea>());
  _animator.emplace(Object());
}

void TriviaModeTileView::Initialize(TileHandle tileId, const std::string& tileLabel) {
  _tileId = tileId;
  WriteTileWord(Object().Get<Engine::Label>("fieldWord"), tileLabel);
  Object().Get<Engine::Label>("cardWord").SetText(tileLabel);
  SetInteractable(true);
  _animator->InitializeAnimator();
}

void TriviaModeTileView::SetInteractable(bool isInteractable) {
  _dragHandler->SetAvailableForDrag(isInteractable);
  Object().SetGroup({.catchesTouches = isInteractable});
}

TriviaModeCategoryView* TriviaModeTileView::DetectDropTarget(
    Engine::Vec2 position, const std::vector<TriviaModeCategoryView*>& cards) const {
  // Tests the tile as if it were at the given position, without moving it.
  const Engine::Rect tile = Object().CanvasRect().Moved(position - Object().CanvasPosition());
  TriviaModeCategoryView* nearest = nullptr;
  float nearestDistance = 0;
  for (TriviaModeCategoryView* card : cards) {
    const Engine::Rect rect = card->Object().CanvasRect();
    if (Intersect(tile, rect).IsEmpty()) continue;
    // Clamping the position to the card gives the card's closest point. A card whose left edge is
    // 30 units to the right, at the same height, is at distance 30; one that contains the position
    // is at 0.
    const float distance = (Min(Max(position, rect.min), rect.max) - position).Length();
    // On a tie the earlier card in the list wins.
    if (nearest && distance >= nearestDistance) continue;
    nearest = card;
    nearestDistance = distance;
  }
  return nearest;
}

}  // namespace Tilvane::Trivia
