#pragma once

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Common/Segmentation/SegmentationSetup.h"
#include "Features/Shell/Menu/MainMenuScreen.h"
#include "Modules/StateMachine/State.h"

namespace Tilvane {

class MainMenuState : public Velmora::StateBase<> {
 public:
  MainMenuState(std::unique_ptr<IScreenService> screenService, SegmentationSetup& segmentation,
                IChangeRootStateNotifier& notifier)
      : _screenService(std::move(screenService)), _segmentation(segmentation), _notifier(notifier) {}

  Engine::Task<> OnEnter() override;
  Engine::Task<> OnExit() override { co_return; }

 private:
  std::unique_ptr<IScreenService> _screenService;
  SegmentationSetup& _segmentation;
  IChangeRootStateNotifier& _notifier;
  ScreenHandle<MainMenuScreen> _screen;
  Engine::Connection _play;
};

}  // namespace Tilvane
