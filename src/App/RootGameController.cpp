#include "App/RootGameController.h"

#include "Engine/Async/Combine.h"
#include "Engine/Core/Console.h"
#include "Features/Modes/Play/CoreGameState.h"
#include "Features/Shell/Menu/MainMenuState.h"
#include "Modules/Tools/FirebaseExtensions.h"

namespace Tilvane {

namespace {
constexpr const char* MainCanvasAssetKey = "MainCanvas";
}

RootGameController::RootGameController(
    std::unique_ptr<Velmora::StateMachine<RootStateMachineTrigger>> stateMachine,
    Velmora::IInstanceContainer<MainCanvas>& mainCanvasContainer,
    Velmora::IAssetsLoaderService& assetsLoaderService, Velmora::IMemoryContextRoot& memoryContextRoot,
    Engine::Scene& scene, IChangeRootStateNotifier& notifier, StartUp& startUp)
    : _stateMachine(std::move(stateMachine)),
      _mainCanvasContainer(mainCanvasContainer),
      _assetsLoaderService(assetsLoaderService),
      _memoryContextRoot(memoryContextRoot),
      _scene(scene),
      _notifier(notifier),
      _startUp(startUp) {}

void RootGameController::Initialize() { _work.Start(Start()); }

// What any feature may read when it starts. Each step may use the ones before it.
Engine::Task<> RootGameController::LoadSharedData() {
  co_await _startUp.configs.Init();
  _startUp.device.TryLoad();
  co_await _startUp.localization.Initialize();
  co_await _startUp.user.Initialize();
}

Engine::Task<> RootGameController::MakeReady() {
  _startUp.sessions.Initialize();
  Velmora::SetCrashlyticsUserID(_startUp.crashReporter, _startUp.preferences);
  _errorReports.emplace(_startUp.crashReporter);
  co_await LoadSharedData();
  std::vector<Engine::Task<>> features;
  for (Velmora::IBootstrapInitialize* feature : _startUp.features) features.push_back(feature->Initialize());
  try {
    co_await Engine::AllOf(std::move(features));
  } catch (...) {
    // The game starts without this feature.
    Engine::Console::WriteException("A feature can't start", std::current_exception());
  }
  co_await _startUp.content.Initialize();
  _startUp.segmentation.SetupSegmentation();
}

Engine::Task<> RootGameController::StartUpToCanvas() {
  const auto canvas = co_await _assetsLoaderService.LoadAssetAsync<Engine::Template>(
      Velmora::AddressAssetReference(MainCanvasAssetKey), _memoryContextRoot.MemoryContext());
  if (!canvas) throw std::runtime_error("The game's canvas is missing: its assets are not complete.");
  _mainCanvas = _mainCanvasContainer.Attach(*canvas.Asset().Instantiate(_scene.Root()).Find<MainCanvas>());
  co_await MakeReady();  // features may put screens on the canvas
}

Engine::Task<> RootGameController::Start() {
  co_await StartUpToCanvas();
  _stateMachine->SetInitialState<CoreGameState>();
  _stateMachine->Configure<CoreGameState>()
      .AllowTransition<CoreGameState>(RootStateMachineTrigger::Game)
      .AllowTransition<MainMenuState>(RootStateMachineTrigger::MainMenu);
  _stateMachine->Configure<MainMenuState>().AllowTransition<CoreGameState>(RootStateMachineTrigger::Game);
  _stateMachine->SetOrder(Velmora::StateMachineOrder::CreateFirst);
  const auto follow = [this](auto& request, RootStateMachineTrigger trigger) {
    _requests.push_back(
        request.Subscribe([=, this](const auto&...) { _work.Start(_stateMachine->Fire(trigger)); }));
  };
  follow(_notifier.RequestMainMenu, RootStateMachineTrigger::MainMenu);
  follow(_notifier.RequestCoreGame, RootStateMachineTrigger::Game);
  co_await _stateMachine->Start();
}

}  // namespace Tilvane
