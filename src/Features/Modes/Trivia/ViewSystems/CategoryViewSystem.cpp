/*
 * Turns the events of the rules into moves of cards and tiles, and the player's drags into
 * requests to the rules. Drag handlers and animation callbacks mostly just queue view events;
 * Update then reads the logic queues and after them the view queues, and does the work. A dropped
 * tile becomes OnTileConsumeRequested, and the rules answer with OnTileConsumed or
 * OnTileConsumeFailed. Cards that share a container take turns: a new one stays Hidden until the
 * one before it has finished leaving.
 */
#include "Features/Modes/Trivia/ViewSystems/CategoryViewSystem.h"

namespace Tilvane::Trivia {

using enum TriviaTileViewEvent;
using enum TriviaCategoryViewEvent;

void CategoryViewSystem::Initialize() {
  // Styles are made available first, because CreateCard draws from them.
  for (const TriviaCategoryStyleSetting& setting : _viewContext.CategoryStyleSettings.CategoryStyleSettings) {
    SetCategoryStyleState(_view.CategoryStyleEntities.Add({setting}), TriviaContainerState::Available);
  }
  for (const CategoryHandle category : _logic.CategoryEntities.Handles()) CreateCard(category);
  for (const TileHandle tile : _logic.TileEntities.Handles()) CreateTile(tile);
}

void CategoryViewSystem::CreateCard(CategoryHandle category) {
  const TriviaCategoryConfig& config = _logicContext.LevelData.RawLevelData.Categories.at(category.Index);
  TriviaModeCategoryView& card = _screen.CreateCategoryView(_viewContext.Templates);
  _created.emplace_back(card);
  // Links both ways: the logic entity gets the handle of its view, and the view entity gets the
  // category.
  _logic.CategoryEntities[category].AssociatedTriviaCategoryViewID =
      _view.CategoryViewEntities.Add({.TriviaCategoryID = category, .CategoryView = &card});
  card.Initialize(category, config.CategoryKey, config.CategoryIconKey);
  card.Animator().InitializeAnimator();
  AddRandomAvailableCategoryStyle(category);
}

void CategoryViewSystem::CreateTile(TileHandle tile) {
  TriviaModeTileView& view = _screen.CreateTileView(_viewContext.Templates);
  _created.emplace_back(view);
  _logic.TileEntities[tile].AssociatedTriviaTileViewID = _view.TileViewEntities.Add({.TileView = &view});
  view.Initialize(tile, _logicContext.LevelData.RawLevelData.PlayfieldWords.at(tile.Index).Word);
  // Must follow the link made above, since it finds the tile's view through ViewOf.
  SubscribeOnDragEvent(tile);
}

// The draw is used directly as an index, so the upper bound has to be exclusive: with 3 styles
// available it must be 0, 1 or 2. With none left, the card gets no style here.
void CategoryViewSystem::AddRandomAvailableCategoryStyle(CategoryHandle category) {
  const auto& available = _view.CategoryStyleStateCollector.GetArray(TriviaContainerState::Available);
  if (available.Length() == 0) return;
  const int drawn = _logicContext.GameStateData.Random.NextInt(0, available.Length());
  TakeStyle(category, available[static_cast<std::size_t>(drawn)]);
}

// The logic queues come first, so the view events they cause are handled in the same call. A
// consume request added by a drag's end comes after the logic loops and is not seen by them in
// this pass.
void CategoryViewSystem::Update() {
  for (const auto& [event, data] : _logic.CategoryEventQueue)
    HandleCategoryLogicEvent(event, data.CategoryId);
  for (const auto& [event, data] : _logic.TileEventQueue) HandleTileLogicEvent(event, data);
  for (const auto& [event, data] : _view.CategoryViewEventQueue)
    HandleCategoryViewEvent(event, data.CategoryId);
  for (const auto& [event, data] : _view.TileViewEventQueue) HandleTileViewEvent(event, data);
}

void CategoryViewSystem::HandleCategoryLogicEvent(TriviaCategoryEvent event, CategoryHandle category) {
  if (event != TriviaCategoryEvent::OnCategoryActivated) return;
  // Hidden marks the card as waiting. The queued request then decides whether it can be shown now
  // or another card has to leave first.
  SetCategoryViewState(category, TriviaCategoryState::Hidden);
  _view.CategoryViewEventQueue.Add(OnCategoryActivateRequested, {category});
}

void CategoryViewSystem::HandleTileLogicEvent(TriviaTileEvent event, const TileEventData& data) {
  switch (event) {
    case TriviaTileEvent::OnTileActivated:
      return _view.TileViewEventQueue.Add(
          OnTileActivateRequested,
          {.TileId = data.TileID, .GameStateAtTheMoment = data.GameStateAtTheMoment});
    case TriviaTileEvent::OnTileConsumed: return PutConsumedTileToContainer(data.TileID);
    case TriviaTileEvent::OnTileConsumeFailed: return PutTileBackToField(data.TileID, data.CategoryID);
    default: return;
  }
}

void CategoryViewSystem::HandleCategoryViewEvent(TriviaCategoryViewEvent event, CategoryHandle category) {
  if (event == OnCategoryActivateRequested) {
    // If card A is still active in the place of the new card B, A is asked to leave and B stays
    // Hidden. When A has gone, OnCategoryCompleteFinished finds B and shows it. With no A, B is
    // shown directly.
    const auto predecessor = CardInPlaceOf(category, TriviaCategoryState::Active);
    predecessor ? CompleteCategory(*predecessor) : PutCategoryToContainer(category);
  } else if (event == OnCategoryCompleteFinished) {
    const auto successor = CardInPlaceOf(category, TriviaCategoryState::Hidden);
    if (!successor) return;
    _view.CategoryViewEventQueue.Add(OnCategoryShowStarted, {*successor});
    PutCategoryToContainer(*successor);
  }
}

void CategoryViewSystem::HandleTileViewEvent(TriviaTileViewEvent event, const TileViewEventData& data) {
  switch (event) {
    case OnTileBeginDrag: return HandleOnBeginDragEvent(data.TileId);
    case OnTileDrag: return HandleOnDragEvent(data.TileId, data.Position);
    case OnTileEndDrag: return HandleOnDragEndEvent(data.TileId);
    // Each landed tile asks again, because the card may have been waiting only for this one.
    case OnTileConsumeFinished: return CompleteCategory(_logic.TileEntities[data.TileId].TriviaCategoryID);
    case OnTileActivateRequested:
      // Uses the state stored when the tile was activated, as the game may have moved on by the
      // time the event is handled.
      return PutTileViewToContainer(data.TileId, data.GameStateAtTheMoment == GameState::Initialized);
    default: return;
  }
}

// --- Dragging ---

void CategoryViewSystem::SubscribeOnDragEvent(TileHandle tile) {
  TriviaModeTileView& view = *ViewOf(tile).TileView;
  TriviaDragHandler& drag = view.DragHandler();
  auto& events = _view.TileViewEventQueue;
  _connections.push_back(
      drag.OnBeginDrag.Subscribe([&events, tile] { events.Add(OnTileBeginDrag, {tile}); }));
  _connections.push_back(drag.OnDragged.Subscribe(
      [&events, tile](Engine::Vec2 position) { events.Add(OnTileDrag, {tile, position}); }));
  // Without a position, or with no card under it, no target is queued, and the end of the drag
  // sends the tile home.
  _connections.push_back(
      drag.OnEndDrag.Subscribe([this, &events, &view, tile](std::optional<Engine::Vec2> position) {
        // Judged where the finger was lifted: the view is a tick behind, which is far in a quick move.
        TriviaModeCategoryView* card = position ? view.DetectDropTarget(*position, ShownCards()) : nullptr;
        if (card) view.OnDropEventQueue.push(card);
        events.Add(OnTileEndDrag, {tile});
      }));
}

std::vector<TriviaModeCategoryView*> CategoryViewSystem::ShownCards() const {
  std::vector<TriviaModeCategoryView*> cards;
  for (const auto card : _view.CategoriesViewStateAssociatedCollector.GetArray(TriviaCategoryState::Active)) {
    cards.push_back(_view.CategoryViewEntities[card].CategoryView);
  }
  return cards;
}

void CategoryViewSystem::HandleOnBeginDragEvent(TileHandle tile) {
  TriviaTileViewEntity& view = ViewOf(tile);
  // A refused start leaves IsDrag false, so the drag and end events of the same gesture are
  // ignored as well.
  if (!IsPlaying() || !view.TileView->IsInteractable()) return;
  view.IsDrag = true;
  _screen.TileContainerView().MoveTileToDragContainer(*view.TileView);
  view.TileView->Animator().PlayDragStartAnimation();
}

void CategoryViewSystem::HandleOnDragEvent(TileHandle tile, Engine::Vec2 position) {
  if (!ViewOf(tile).IsDrag) return;
  // A round that stops during a drag ends the drag here, and the tile flies back without waiting
  // for the finger to lift.
  IsPlaying() ? ViewOf(tile).TileView->MoveTile(position) : HandleOnDragEndEvent(tile);
}

void CategoryViewSystem::HandleOnDragEndEvent(TileHandle tile) {
  TriviaModeTileView& view = *ViewOf(tile).TileView;
  // Emptied before the IsDrag check, so a target from an ignored drag can't be taken for the next
  // one.
  const auto targets = std::exchange(view.OnDropEventQueue, {});
  if (!std::exchange(ViewOf(tile).IsDrag, false)) return;
  if (targets.empty() || !IsPlaying())
    return view.Animator().PlayMoveTileBackToFieldAnimation(FieldSlotOf(tile));
  // Locked until the rules answer. A failed tile is unlocked once it is home; a consumed one stays
  // locked.
  view.SetInteractable(false);
  _logic.TileEventQueue.Add(TriviaTileEvent::OnTileConsumeRequested,
                            {tile, targets.front()->CategoryId(), _logic.Game().State});
}

// --- The answers of the rules ---

// A word that auto-complete has played may still lie in its slot, or be in the player's hand.
TriviaModeTileView& CategoryViewSystem::TakeOutOfPlay(TileHandle tile) {
  TriviaTileViewEntity& view = ViewOf(tile);
  // Makes a drag end that arrives later a no-op, so it can't pull the tile out of its animation.
  view.IsDrag = false;
  view.TileView->SetInteractable(false);
  _screen.TileContainerView().MoveTileToDragContainer(*view.TileView);
  return *view.TileView;
}

void CategoryViewSystem::PutConsumedTileToContainer(TileHandle tile) {
  // The slots belong to the tile's own category, found through the logic entity. With no free slot
  // there is no animation and no OnTileConsumeFinished.
  auto& freeSlots =
      ViewOf(_logic.TileEntities[tile].TriviaCategoryID).CategoryView->CategoryTileContainerQueue;
  if (freeSlots.empty()) return;
  Engine::SceneObject& slot = *freeSlots.front();
  // Popped before the call below, so freeSlots.empty() tells the animation whether this was the
  // last slot: with one slot left, it passes true.
  freeSlots.pop();
  TakeOutOfPlay(tile).Animator().PlayMoveTileToCategoryWithSuccessAnimation(
      slot, freeSlots.empty(),
      WhileAlive([this, tile] { _view.TileViewEventQueue.Add(OnTileConsumeFinished, {tile}); }));
}

void CategoryViewSystem::PutTileBackToField(TileHandle tile, CategoryHandle droppedOn) {
  TriviaModeTileView& view = TakeOutOfPlay(tile);
  // Runs when the tile is back in its field slot; only then can it be dragged again.
  const auto isHome = WhileAlive([this, &view, tile] {
    view.SetInteractable(true);
    _view.TileViewEventQueue.Add(OnTileConsumeFailed,
                                 {.TileId = tile, .GameStateAtTheMoment = _logic.Game().State});
  });
  // The slot is only looked at, not popped, because the tile just visits it and it stays free. A
  // full card has no slot to visit, so the tile goes straight back.
  const auto& freeSlots = ViewOf(droppedOn).CategoryView->CategoryTileContainerQueue;
  if (freeSlots.empty()) {
    view.Animator().PlayMoveTileBackToFieldAnimation(FieldSlotOf(tile), isHome);
  } else {
    view.Animator().PlayMoveTileToCategoryWithFailAnimation(*freeSlots.front(), FieldSlotOf(tile), isHome);
  }
}

// --- Cards ---

void CategoryViewSystem::PutCategoryToContainer(CategoryHandle category) {
  PlaceCard(category).Animator().PlayActivateCategoryAnimation(
      WhileAlive([this, category] { _view.CategoryViewEventQueue.Add(OnCategoryShowFinished, {category}); }));
}

// A card leaves once all its words have landed and another card waits for its place. The last ones stay.
void CategoryViewSystem::CompleteCategory(CategoryHandle category) {
  const TriviaCategoryEntity& entity = _logic.CategoryEntities[category];
  const CategoryViewHandle handle = entity.AssociatedTriviaCategoryViewID;
  TriviaModeCategoryView& card = *ViewOf(category).CategoryView;
  // With 4 tiles expected and 3 landed, the card stays, and the landing of the fourth calls this
  // again. The second test keeps a leaving card from starting its animation twice.
  if (card.LandedTiles() < entity.ExpectedTilesAmount || _view.CompletingCategoryViews.Contains(handle))
    return;
  if (!CardInPlaceOf(category, TriviaCategoryState::Hidden)) return;

  _view.CompletingCategoryViews.Set(handle);
  // The style is free again as soon as the card starts to leave, not when it has gone.
  SetCategoryStyleState(entity.AssociatedStyleSettingID, TriviaContainerState::Available);
  card.Animator().PlayCompleteCategoryAnimation(WhileAlive([this, &card, handle, category] {
    card.Object().SetActive(false);
    _view.CompletingCategoryViews.Remove(handle);
    _view.CategoryViewEventQueue.Add(OnCategoryCompleteFinished, {category});
    SetCategoryViewState(category, TriviaCategoryState::Completed);
  }));
}

// Returns the first card in the given view state that shares the category's container, or nothing.
// The callers ask for a state their own card is not in; otherwise the card could find itself.
std::optional<CategoryHandle> CategoryViewSystem::CardInPlaceOf(CategoryHandle category,
                                                                TriviaCategoryState state) const {
  const CategoryContainerHandle place = _logic.CategoryEntities[category].AssociatedTriviaContainerID;
  for (const auto card : _view.CategoriesViewStateAssociatedCollector.GetArray(state)) {
    const CategoryHandle other = _view.CategoryViewEntities[card].TriviaCategoryID;
    if (_logic.CategoryEntities[other].AssociatedTriviaContainerID == place) return other;
  }
  return {};
}

// Animations can outlast this system. The weak pointer expires with _lifetime, and the callback is
// then skipped instead of touching a destroyed object. This needs _lifetime to have no other
// owner.
std::function<void()> CategoryViewSystem::WhileAlive(std::function<void()> callback) const {
  return [alive = std::weak_ptr(_lifetime), callback = std::move(callback)] {
    if (!alive.expired()) callback();
  };
}

}  // namespace Tilvane::Trivia
