#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "Engine/Templates/Templates.h"
#include "Features/Common/Level/AnalyticsCategoryType.h"
#include "Features/Puzzle/Board/CompletedLevel.h"
#include "Features/Puzzle/Board/DragAndDropTileView.h"
#include "Features/Puzzle/Board/Timer.h"
#include "Features/Puzzle/Boosters/BoosterFlow.h"
#include "Features/Puzzle/GameScreen/GameplayScreen.h"

namespace Tilvane {

// What a level state hands to its board. The screen and the board must outlive the handler.
struct FieldContainer {
  GameplayScreen& gameplayScreen;
  BoardModel& board;
  LevelType levelType = LevelType::Default;
  int level = 0;  // the number that the level was started with
  std::string levelStatus = "new";
};

// Connects one level's board to its screen: passes touches to the model and plays the resulting events.
// Created per level.
class GameFieldHandler {
 public:
  GameFieldHandler(UserDataProvider& user, Engine::Templates& templates, ISfxPlayer& sounds,
                   IHapticsService& haptics, BoosterFlow::Services& hints,
                   ViewCompletedLevelDataProvider& completedLevel, Engine::Loop& loop)
      : _user(user),
        _templates(templates),
        _sounds(sounds),
        _haptics(haptics),
        _hints(hints),
        _completedLevel(completedLevel),
        _loop(loop) {}

  void Initialize(const FieldContainer& container);

  LevelType GetLevelType() const { return _levelType; }
  bool IsLevelComplete() const { return _board->IsLevelComplete(); }
  bool IsDefaultSize() const { return _board->IsDefaultSize(); }
  bool IsDefaultCategory() const { return _isDefaultCategory; }  // until the extra phase has opened
  AnalyticsCategoryType GetCategoryType(const std::string& categoryName) const;

  // Wins the level as it stands: raises LevelWon and CompleteLevel at once, unless it is won already.
  void OnCompleteLevel();

  // Before a restart: stops the board for good, and clears its tiles and clocks in the player's record.
  void OnResetLevel();

  // Raised when the last row is complete. The win counts from now on, even if the game is closed during the
  // animation.
  Engine::Signal<> LevelWon;

  // Raised in step with the animations.
  Engine::Signal<const std::string&, bool> CompleteCategory;  // its name, and whether it was the last
  Engine::Signal<> OpenExtraCategoryView;
  Engine::Signal<> CompleteLevel;

  // Raised when time is up. Input stays blocked until time is added.
  Engine::Signal<> FailedLevel;
  void OnContinueFailedLevel();

  Engine::Signal<BoosterType> OnHintUsed;
  std::map<BoosterType, int> HintUsed;
  int HintsUsedBeforeComplete() const { return _hintsUsedBeforeComplete; }  // since the last merge
  void UpdateBoosterView() { _boosters->UpdateBoosterView(); }

  // The countdown that the timer booster freezes; set none before it is destroyed.
  void SetPictureLevelTimer(IPictureLevelTimer* timer);

  // Awaited half a second after every swap; it is told whether the level is complete.
  std::function<Engine::Task<>(bool)> OnAdsTriggerAfterSwap;

  // A move is being processed, or the level is over.
  bool IsInProcess() const { return !_drag->IsInteractable() || _board->IsLevelComplete(); }
  DragAndDropTileView& DragAndDrop() { return *_drag; }

  ITimer& PlayTimer() { return _timer; }  // counts the seconds played

  // The level's clocks stand still as long as the handle is kept.
  [[nodiscard]] std::shared_ptr<void> PauseTimers() const { return _pauses.Take(); }

  // Whether a countdown should run now. It doesn't for the last category, which solves itself.
  bool IsCountdownRunning() const;
  Engine::Signal<float> CountdownTick;  // the seconds that have passed, in every frame in which it should

 private:
  using Events = std::vector<BoardEvent>;

  void StartTimers();
  void StartLimitationTimer();
  void UpdateTimers(float seconds);
  void UseBooster(BoosterType type);
  Engine::Task<> UseBoosterAfterBlock(BoosterType type);
  void Swap(Coordinates dragged, Coordinates target);
  void Start(Events events, float validationDelay = 0);
  Engine::Task<> Play(Events events, float validationDelay);
  Engine::Task<> Show(const BoardEvent& event);
  void FinishLevel();
  Engine::Task<> ClearBannersLater();

  void Announce(const RowCompleted& event);
  void Announce(const PictureRowMerged& event);
  void Announce(const ExtraPhaseStarted& event);
  void Announce(const ExtraCategoryCompleted& event);
  void Announce(const CategoryHinted& event);
  void Announce(const TilesSwapped&) {}
  void Announce(const TileFlipped&) {}
  void Announce(const BoardRefilled&) {}
  void Announce(const LevelCompleted&) {}
  void Announce(const TilesHinted&) {}
  void Announce(const CipherWordRevealed&) {}
  void AnnounceCategory(const std::string& category, int completed, bool isExtraCategory);

  UserDataProvider& _user;
  Engine::Templates& _templates;
  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  BoosterFlow::Services& _hints;
  ViewCompletedLevelDataProvider& _completedLevel;
  Engine::Loop& _loop;

  GameplayScreen* _screen = nullptr;
  BoardModel* _board = nullptr;
  LevelType _levelType = LevelType::Default;
  bool _isDefaultCategory = true;
  int _hintsUsedBeforeComplete = 0;
  std::optional<TileViewsController> _tiles;
  std::optional<DragAndDropTileView> _drag;
  Timer _timer, _limitationTimer;
  Engine::Holds _pauses;
  std::optional<BoosterFlow> _boosters;
  std::shared_ptr<void> _finalBlock;  // of input, once the level is over
  std::weak_ptr<void> _lastAction;    // expires when it has been shown
  std::vector<Engine::Connection> _connections;
  Engine::Movement _nextBooster;  // tapped while input was blocked
  Engine::TaskScope _work;
};

}  // namespace Tilvane
