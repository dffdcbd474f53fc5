#pragma once

#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Puzzle/GameScreen/GameFieldHandler.h"
#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"
#include "Features/Puzzle/Tutorials/LevelTutorials.h"
#include "Modules/StateMachine/State.h"

namespace Tilvane {

class PopupService;

// The player's next level of the default sequence, until it is won.
class CoreGameState : public Velmora::StateBase<CoreStatePayload> {
 public:
  // What it takes to open a level.
  struct Levels {
    DefaultLevelsContentSyncer& content;
    LevelLoaderProvider& loader;
    UserDataProvider& user;
    const ApplicationDataConfigProvider& application;
    IContentProvider& updates;
    ContentUpdateAttemptArbiter& updateAttempts;
  };

  CoreGameState(std::unique_ptr<IScreenService> screenService,
                std::unique_ptr<GameFieldHandler> gameFieldHandler, std::unique_ptr<LevelTutorials> tutorials,
                Levels& levels, PopupService& popups, IChangeRootStateNotifier& notifier, ISfxPlayer& sounds,
                Engine::Loop& loop)
      : _screenService(std::move(screenService)),
        _gameFieldHandler(std::move(gameFieldHandler)),
        _tutorials(std::move(tutorials)),
        _levels(levels),
        _popups(popups),
        _notifier(notifier),
        _sounds(sounds),
        _loop(loop) {}

  Engine::Task<> OnEnter(CoreStatePayload) override;
  Engine::Task<> OnExit() override { co_return; }

 private:
  void CountWin();
  Engine::Task<> GoOn(GameplayScreen& screen);
  Engine::Task<> OfferRestart();

  std::unique_ptr<IScreenService> _screenService;
  ScreenHandle<GameplayScreen> _screen;
  std::unique_ptr<BoardModel> _board;
  std::unique_ptr<GameFieldHandler> _gameFieldHandler;
  std::unique_ptr<LevelTutorials> _tutorials;
  Levels& _levels;
  PopupService& _popups;
  IChangeRootStateNotifier& _notifier;
  ISfxPlayer& _sounds;
  Engine::Loop& _loop;
  std::vector<Engine::Connection> _connections;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
