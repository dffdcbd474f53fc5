#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "Engine/Templates/Templates.h"
#include "Features/Puzzle/Board/DragAndDropTileView.h"
#include "Features/Puzzle/Board/Timer.h"
#include "Features/Puzzle/GameScreen/GameplayScreen.h"

namespace Tilvane {

// One level's board, from the first touch to the last row: it asks the rules what a touch brings about, and
// shows it. Made for each level, and gone with it.
class GameFieldHandler {
 public:
  // What hints need.
  struct Hints {
    UserDataProvider& user;
    CipherWordsProvider& cipherWords;
    const IConfigsProvider& configs;
    ICurrencyHints& currency;
    Engine::Random& random;
  };

  GameFieldHandler(Engine::Templates& templates, ISfxPlayer& sounds, IHapticsService& haptics, Hints& hints,
                   Engine::Loop& loop)
      : _templates(templates), _sounds(sounds), _haptics(haptics), _hints(hints), _loop(loop) {}

  // The screen and the board must outlive this.
  void Initialize(GameplayScreen& screen, BoardModel& board);

  // The last row is complete. The win counts from now on, even if the game ends while it is still being
  // shown.
  Engine::Signal<> LevelWon;

  // What the player sees, when it is seen.
  Engine::Signal<const std::string&, bool> CompleteCategory;  // its name, and whether it was the last
  Engine::Signal<> OpenExtraCategoryView;
  Engine::Signal<> CompleteLevel;

  // Time is up. Nothing can be moved until there is more of it.
  Engine::Signal<> FailedLevel;
  void OnContinueFailedLevel();

  Engine::Signal<BoosterType> OnHintUsed;
  std::map<BoosterType, int> HintUsed;
  void UpdateBoosterView();

  // Awaited half a second after every move; it is told whether the level is complete.
  std::function<Engine::Task<>(bool)> OnAdsTriggerAfterSwap;

  // Something moves by itself, and the player has to wait for it; or all is done.
  bool IsInProcess() const { return !_drag->IsInteractable() || _board->IsLevelComplete(); }
  DragAndDropTileView& DragAndDrop() { return *_drag; }

  // The level's clocks stand still as long as the handle is kept.
  [[nodiscard]] std::shared_ptr<void> PauseTimers() const { return _pauses.Take(); }

 private:
  void StartTimers();
  void UseBooster(BoosterType type);
  void Start(std::vector<BoardEvent> events);
  Engine::Task<> Play(std::vector<BoardEvent> events);

  void Announce(const RowCompleted& event);
  void Announce(const PictureRowMerged& event);
  void Announce(const ExtraPhaseStarted& event);
  void Announce(const ExtraCategoryCompleted& event);
  void Announce(const CategoryHinted& event);
  void Announce(const auto&) {}
  void AnnounceCategory(const std::string& category, int completed, bool isExtraCategory);

  Engine::Templates& _templates;
  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  Hints& _hints;
  Engine::Loop& _loop;

  GameplayScreen* _screen = nullptr;
  BoardModel* _board = nullptr;
  std::optional<TileViewsController> _tiles;
  std::optional<DragAndDropTileView> _drag;
  std::optional<BoosterController> _boosters;
  Timer _timer, _limitationTimer;
  Engine::Holds _pauses;
  std::vector<Engine::Connection> _connections;
  Engine::TaskScope _work;
};
using IGameFieldHandler = GameFieldHandler;

}  // namespace Tilvane
