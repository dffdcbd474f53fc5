#pragma once

#include <optional>
#include <queue>
#include <string>

#include "Features/Modes/Trivia/Views/TriviaDragHandler.h"
#include "Features/Modes/Trivia/Views/TriviaTileAnimator.h"
#include "Features/Modes/Trivia/World/TriviaEntities.h"

namespace Tilvane::Trivia {

class TriviaModeCategoryView;

// A word that the player drags onto a card.
class TriviaModeTileView : public Engine::Component {
 public:
  // The cards on which drags have ended, until the next tick handles them.
  std::queue<TriviaModeCategoryView*> OnDropEventQueue;

  // It is then hidden, until its animator lets it appear.
  void Initialize(TileHandle tileId, const std::string& tileLabel);

  TileHandle TileId() const { return _tileId; }
  TriviaDragHandler& DragHandler() { return *_dragHandler; }
  TriviaTileAnimator& Animator() { return *_animator; }

  bool IsInteractable() const { return _dragHandler->IsAvailableForDrag(); }
  void SetInteractable(bool isInteractable);

  void MoveTile(Engine::Vec2 position) { Object().SetCanvasPosition(position); }

  // Of the cards that the tile touches at this position, the nearest to its centre; null if it touches none.
  TriviaModeCategoryView* DetectDropTarget(Engine::Vec2 position,
                                           const std::vector<TriviaModeCategoryView*>& cards) const;

 private:
  void Awake() override;

  TileHandle _tileId;
  std::optional<TriviaDragHandler> _dragHandler;
  std::optional<TriviaTileAnimator> _animator;
};

}  // namespace Tilvane::Trivia
