#pragma once

#include "Features/Common/Config/ConfigsContentSyncer.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Navigation/RootStateMachineTrigger.h"
#include "Features/Common/Screens/MainCanvas.h"
#include "Features/Common/Segmentation/SegmentationSetup.h"
#include "Modules/Assets/AssetsLoader.h"
#include "Modules/Di/InstanceContainer.h"
#include "Modules/Logging/LogsToCrashlytics.h"
#include "Modules/Sessions/SessionService.h"
#include "Modules/StartUp/BootstrapInitialize.h"
#include "Modules/StateMachine/StateMachine.h"

namespace Tilvane {

// Owns the flow of the whole game: one root state after another on the main canvas.
class RootGameController {
 public:
  // What is made ready before the first state.
  struct StartUp {
    Velmora::ISessionsTracker& sessions;
    Velmora::CrashReporter& crashReporter;
    Engine::Preferences& preferences;
    ConfigsContentSyncer& configs;
    DeviceDataProvider& device;
    LocalizationService& localization;
    UserDataProvider& user;
    const Engine::All<Velmora::IBootstrapInitialize>& features;
    IContentProvider& content;
    SegmentationSetup& segmentation;
  };

  RootGameController(std::unique_ptr<Velmora::StateMachine<RootStateMachineTrigger>> stateMachine,
                     Velmora::IInstanceContainer<MainCanvas>& mainCanvasContainer,
                     Velmora::IAssetsLoaderService& assetsLoaderService,
                     Velmora::IMemoryContextRoot& memoryContextRoot, Engine::Scene& scene,
                     IChangeRootStateNotifier& notifier, StartUp& startUp);

  void Initialize();

  // In place of Initialize: the whole start-up, which ends with an empty canvas and no state.
  Engine::Task<> StartUpToCanvas();

 private:
  Engine::Task<> Start();
  Engine::Task<> LoadSharedData();
  Engine::Task<> MakeReady();

  std::unique_ptr<Velmora::StateMachine<RootStateMachineTrigger>> _stateMachine;
  Velmora::IInstanceContainer<MainCanvas>& _mainCanvasContainer;
  Velmora::IAssetsLoaderService& _assetsLoaderService;
  Velmora::IMemoryContextRoot& _memoryContextRoot;
  Engine::Scene& _scene;
  IChangeRootStateNotifier& _notifier;
  StartUp& _startUp;
  std::optional<Velmora::LogsToCrashlytics> _errorReports;
  Velmora::Disposable _mainCanvas;
  std::vector<Engine::Connection> _requests;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
