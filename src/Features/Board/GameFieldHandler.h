#pragma once

#include <memory>
#include <optional>

#include "Engine/Templates/Templates.h"
#include "Features/Board/DragAndDropTileView.h"
#include "Features/GameScreen/GameplayScreen.h"

namespace Tilvane {

// One level's board, from the first touch to the last row. Made for each level, and gone with it.
class GameFieldHandler {
 public:
  GameFieldHandler(Engine::Templates& templates, ISfxPlayer& sounds, IHapticsService& haptics)
      : _templates(templates), _sounds(sounds), _haptics(haptics) {}

  // The board must outlive this, and so must the screen.
  void Initialize(GameplayScreen& screen, BoardModel& board);

  // The last row is complete: the win counts from now on, even if the game ends while it is still being
  // shown.
  Engine::Signal<> LevelWon;

  // Raised when the player sees it.
  Engine::Signal<> CompleteLevel;
  Engine::Signal<const std::string&, bool>
      CompleteCategory;  // its name, and whether the level is complete now
  Engine::Signal<> OpenExtraCategoryView;

  // Something is still being shown that the player must not interfere with.
  bool IsInProcess() const { return !_drag->IsInteractable(); }

 private:
  void Start(std::vector<BoardEvent> events);
  Engine::Task<> Play(std::vector<BoardEvent> events);
  void Announce(const RowCompleted& event);
  void Announce(const auto&) {}

  Engine::Templates& _templates;
  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  GameplayScreen* _screen = nullptr;
  BoardModel* _board = nullptr;
  std::optional<TileViewsController> _tiles;
  std::optional<DragAndDropTileView> _drag;
  std::vector<Engine::Connection> _connections;
  Engine::TaskScope _work;
};
using IGameFieldHandler = GameFieldHandler;

}  // namespace Tilvane
