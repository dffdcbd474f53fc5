#include "App/RootGameController.h"

#include "Features/Menu/MainMenuState.h"

namespace Tilvane {

namespace {
constexpr const char* MainCanvasAssetKey = "MainCanvas";
}

RootGameController::RootGameController(
    std::unique_ptr<Velmora::StateMachine<RootStateMachineTrigger>> stateMachine,
    Velmora::IInstanceContainer<MainCanvas>& mainCanvasContainer,
    Velmora::IAssetsLoaderService& assetsLoaderService, Velmora::IMemoryContextRoot& memoryContextRoot,
    Engine::Scene& scene)
    : _stateMachine(std::move(stateMachine)),
      _mainCanvasContainer(mainCanvasContainer),
      _assetsLoaderService(assetsLoaderService),
      _memoryContextRoot(memoryContextRoot),
      _scene(scene) {}

void RootGameController::Initialize() { _work.Start(Start()); }

Engine::Task<> RootGameController::Start() {
  const auto canvas = co_await _assetsLoaderService.LoadAssetAsync<Engine::Template>(
      Velmora::AddressAssetReference(MainCanvasAssetKey), _memoryContextRoot.MemoryContext());
  if (!canvas) throw std::runtime_error("The game's canvas is missing: its assets are not complete.");
  _mainCanvas = _mainCanvasContainer.Attach(*canvas.Asset().Instantiate(_scene.Root()).Find<MainCanvas>());

  _stateMachine->SetInitialState<MainMenuState>();
  _stateMachine->SetOrder(Velmora::StateMachineOrder::CreateFirst);
  co_await _stateMachine->Start();
}

}  // namespace Tilvane
