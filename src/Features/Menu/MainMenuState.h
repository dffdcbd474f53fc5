/*
 * Declares the state behind the main menu, which owns its screen service and the tasks started
 * from the screen.
 */
#pragma once

#include "Engine/Async/TaskScope.h"
#include "Features/Screens/ScreenService.h"
#include "Features/Segmentation/SegmentationSetup.h"
#include "Modules/StateMachine/State.h"

namespace Tilvane {

class MainMenuState : public Velmora::StateBase<> {
 public:
  MainMenuState(std::unique_ptr<IScreenService> screenService, SegmentationSetup& segmentation)
      : _screenService(std::move(screenService)), _segmentation(segmentation) {}

  Engine::Task<> OnEnter() override;
  Engine::Task<> OnExit() override { co_return; }

 private:
  Engine::Task<> ShowWelcome();

  std::unique_ptr<IScreenService> _screenService;
  SegmentationSetup& _segmentation;
  Engine::Connection _play;
  // Declared last and so destroyed first: its tasks use _screenService, which must still exist
  // when they are dropped.
  Engine::TaskScope _work;
};

}  // namespace Tilvane
