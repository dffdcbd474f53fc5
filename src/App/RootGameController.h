#pragma once

#include "Features/Navigation/RootStateMachineTrigger.h"
#include "Features/Screens/MainCanvas.h"
#include "Modules/Assets/AssetsLoader.h"
#include "Modules/Di/InstanceContainer.h"
#include "Modules/StateMachine/StateMachine.h"

namespace Tilvane {

// Owns the flow of the whole game: one root state after another on the main canvas.
class RootGameController : public Engine::IInitializable {
 public:
  RootGameController(std::unique_ptr<Velmora::StateMachine<RootStateMachineTrigger>> stateMachine,
                     Velmora::IInstanceContainer<MainCanvas>& mainCanvasContainer,
                     Velmora::IAssetsLoaderService& assetsLoaderService,
                     Velmora::IMemoryContextRoot& memoryContextRoot, Engine::Scene& scene);

  void Initialize() override;

 private:
  Engine::Task<> Start();

  std::unique_ptr<Velmora::StateMachine<RootStateMachineTrigger>> _stateMachine;
  Velmora::IInstanceContainer<MainCanvas>& _mainCanvasContainer;
  Velmora::IAssetsLoaderService& _assetsLoaderService;
  Velmora::IMemoryContextRoot& _memoryContextRoot;
  Engine::Scene& _scene;
  Velmora::Disposable _mainCanvas;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
