/*
 * Turns the player's drags and clicks into board changes and shows what came of them. A gesture
 * calls Swap or Flip on the board model, Start takes the events they return, and the Play
 * coroutine announces and shows them one by one. Initialize must run first, since the rest works
 * through the pointers and views it sets up.
 */
#include "Features/Board/GameFieldHandler.h"

#include <algorithm>

namespace Tilvane {

namespace {

// While a row lights up, the player may go on with the others. What moves tiles by itself must end first.
bool IsInTheWay(const BoardEvent& event) {
  return !std::holds_alternative<TilesSwapped>(event) && !std::holds_alternative<TileFlipped>(event) &&
         !std::holds_alternative<RowCompleted>(event) && !std::holds_alternative<TilesHinted>(event);
}

}  // namespace

void GameFieldHandler::Initialize(GameplayScreen& screen, BoardModel& board) {
  _screen = &screen;
  _board = &board;
  // The tile views come before the drag handler, which is built on them.
  _tiles.emplace(board, screen.Field(), _templates, _sounds, _haptics);
  _drag.emplace(board, screen.Field(), *_tiles, _sounds, _haptics);
  _connections.push_back(_drag->OnTileViewCollectEndDragEvent.Subscribe(
      [this](Coordinates dragged, Coordinates target) { Start(_board->Swap(dragged, target)); }));
  _connections.push_back(_drag->TileViewEndPointerClickEvent.Subscribe(
      [this](Coordinates place) { Start(_board->Flip(place)); }));
}

void GameFieldHandler::Start(std::vector<BoardEvent> events) {
  if (events.empty()) return;
  // Read before the list is moved into Play, which leaves it empty here. Only the last event is
  // checked, so a LevelCompleted anywhere else doesn't count as a win.
  const bool isWon = std::holds_alternative<LevelCompleted>(events.back());
  _work.Start(Play(std::move(events)));
  if (isWon) LevelWon();
}

Engine::Task<> GameFieldHandler::Play(std::vector<BoardEvent> events) {
  // One event that is in the way blocks the whole list: the block is a local of the coroutine and
  // is held until the last event has been shown.
  const auto block = std::ranges::any_of(events, IsInTheWay) ? _drag->Block() : nullptr;
  for (const BoardEvent& event : events) {
    std::visit([this](const auto& told) { Announce(told); }, event);
    co_await _tiles->Play(event);
  }
  if (std::holds_alternative<LevelCompleted>(events.back())) CompleteLevel();
}

void GameFieldHandler::Announce(const RowCompleted& event) {
  _screen->UpdateCategoryCountView(event.completedCategories, _board->Level(), false);
  // With 4 of 5 categories complete the flag is false, with 5 of 5 it is true.
  CompleteCategory(event.category, event.completedCategories == _board->Level().categoryCount);
}

}  // namespace Tilvane
