#pragma once

#include "App/RootTransitions.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Screens/MainCanvas.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Shell/Loading/LoadingStateMachineHook.h"
#include "Features/Shell/Loading/Preloader.h"
#include "Features/Shell/Loading/StateTransitionerStateMachineHook.h"
#include "Modules/Assets/AssetsLoader.h"
#include "Modules/StateMachine/LoggerStateMachineHook.h"

namespace Tilvane {

struct FirstScreen;
class StartUpSequence;

// Owns the flow of the whole game: it turns the notifier's requests into transitions of the root state
// machine. RootTransitions.cpp has the table.
class RootGameController {
 public:
  // What it takes to put the splash and the main canvas on screen.
  struct Stage {
    Engine::Scene& scene;
    Velmora::IAssetsLoaderService& assets;
    Velmora::IMemoryContextRoot& memory;
    Velmora::IInstanceContainer<Preloader>& splash;
    Velmora::IInstanceContainer<MainCanvas>& canvas;
  };

  RootGameController(Stage& stage, ChangeRootStateNotifier& notifier, FirstScreen& firstScreen,
                     EventsService& events, Velmora::IFactory& factory);

  // Shows the splash and starts the game.
  void Initialize();

  // In place of Initialize: the whole start-up, which ends with an empty canvas and no state.
  Engine::Task<> StartUpToCanvas(StartUpSequence& sequence);

 private:
  Engine::Task<> InitializeAsync();
  template <class View>
  Engine::Task<View*> LoadAtRoot(std::string address);
  Engine::Task<> ShowSplash();
  void HideSplash();
  Engine::Task<> LoadMainCanvas();
  void SubscribeToRequests();
  void GoToEvents(const EventStatePayload& payload);
  Engine::Task<> ChangeState(Engine::Task<> transition);
  Engine::Task<bool> TryChangeState(Engine::Task<> transition);
  Engine::Task<> OpenFirstScreen();

  Stage& _stage;
  ChangeRootStateNotifier& _notifier;
  FirstScreen& _firstScreen;
  EventsService& _events;
  std::unique_ptr<Velmora::LoggerStateMachineHook> _loggerHook;
  std::unique_ptr<StateTransitionerStateMachineHook> _transitionHook;
  std::unique_ptr<LoadingStateMachineHook> _loadingHook;  // not attached: transitions are animated instead
  std::unique_ptr<RootStateMachine> _stateMachine;
  Velmora::Disposable _splash, _mainCanvas;
  std::vector<Engine::Connection> _connections;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
