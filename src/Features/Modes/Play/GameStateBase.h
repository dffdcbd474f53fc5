#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Meta/League/LeagueService.h"
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"
#include "Features/Modes/WinCount/WinCounter.h"
#include "Features/Puzzle/GameScreen/GameFieldHandler.h"
#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"
#include "Modules/StateMachine/State.h"
#include "Modules/StateMachine/StateUI.h"

namespace Tilvane {

class LevelAds;
class LevelTutorials;
class PauseScreen;
class PictureLevelTimerController;

// The base of every root state in which a level is played: its screens, its board, pause, restart, time limit
// and the way to the win screen. A derived state says which level it plays and where its ways out lead; copy
// CoreGameState. What a win changes is not decided here but in WinCounter.
class GameStateBase : public Velmora::StateBase<CoreStatePayload>, public Velmora::IStateUI {
 public:
  struct Services {
    UserDataProvider& user;
    LevelLoaderProvider& loader;
    ChangeRootStateNotifier& notifier;
    LevelAnalyticsTracker& tracker;
    LevelAnalyticsSender& analytics;
    const IConfigsProvider& configs;
    CipherWordsProvider& cipherWords;
    WinCounter& winCounter;
    LeagueService& league;
    ISfxPlayer& sounds;
    Velmora::IFactory& factory;
    Engine::Loop& loop;
  };

  explicit GameStateBase(Services& services);
  ~GameStateBase() override;

  // Throws when there is no level or one of its screens can't be loaded.
  Engine::Task<> OnEnter(CoreStatePayload payload) override;
  Engine::Task<> OnExit() override;

  Tilvane::UIScreen* UIScreen() const override { return _gameplayScreen ? &*_gameplayScreen : nullptr; }

 protected:
  virtual std::optional<LevelInfo> GetNextLevelData() = 0;

  // One of the loader's functions, which also selects the level's record.
  virtual std::unique_ptr<BoardModel> LoadLevel(const LevelInfo& level) = 0;

  // Adds what only this kind of level has, such as a stage bar. The start event follows.
  virtual Engine::Task<> OnFieldReady() { co_return; }

  // Asks for a new state of the same kind; the level's record is ready for its next attempt.
  virtual Engine::Task<> RequestLevelRestart() = 0;
  virtual void GoToMain() { _services.notifier.RequestMainMenu(); }

  // Ends this attempt with a finish event of this reason and result, and starts the next.
  void RestartLevel(const std::string& analyticsReason, const std::string& result);

  // This state's payload as a restart carries it: no progress, the status "continue" and no callback.
  CoreStatePayload RestartPayload(int levelNumber) const;

  const CoreStatePayload& Payload() const { return _payload; }
  GameplayScreen& Screen() const { return *_gameplayScreen; }
  GameFieldHandler& Field() const { return *_gameFieldHandler; }

  Services& _services;

 private:
  struct Pause {
    std::shared_ptr<void> clocks, coinCounter;
  };
  struct Stop {
    std::shared_ptr<void> clocks, input;
  };

  Engine::Task<> InitializeScreens();
  void InitializeField();
  void InitializePictureLevelTimer();
  void Subscribe();
  void RunAnalyticsCallback() const;

  void CategoryCompleteHandler(const std::string& categoryName, bool isLevelComplete);
  void OnLevelWon();
  Engine::Task<> ProcessToWinScreen();
  WinStatePayload BuildWinPayload() const;

  void OnFail();
  void OnTimeButtonClick();
  Engine::Task<> ShowTimePopup(bool isOutOfTime);

  void OnPauseButtonClick();
  void ClosePause();
  void OnMainButtonClick();
  Engine::Task<> RestartLevelAsync(std::string analyticsReason, std::string result);
  void StopPlaying();
  Engine::Task<> GoToMainIfNotLeft();
  void SendFinishLevel(LevelEnd end);  // fills in the hints

  const Config::RemoteConfigs& Configs() const { return _services.configs.GetConfig().data.configs; }
  bool IsHardLevel() const;
  int HintsUsed(BoosterType type) const;
  BoosterType CipherWordBoosterType() const;

  CoreStatePayload _payload;
  LevelInfo _currentLevelInfo;
  CompleteCategoryData _categoryEvent;
  std::unique_ptr<IScreenService> _screenService;
  ScreenHandle<GameplayScreen> _gameplayScreen;
  ScreenHandle<PauseScreen> _pauseScreen;
  std::unique_ptr<BoardModel> _board;
  std::unique_ptr<GameFieldHandler> _gameFieldHandler;
  std::unique_ptr<PictureLevelTimerController> _pictureLevelTimer;
  std::unique_ptr<LevelTutorials> _tutorials;
  std::unique_ptr<LevelAds> _ads;
  std::optional<Pause> _pause;  // while the pause screen is open
  std::optional<Stop> _stop;    // once the attempt is over
  std::vector<Engine::Connection> _connections;
  Engine::TaskScope _timePopup, _work;
};

}  // namespace Tilvane
