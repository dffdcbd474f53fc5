#pragma once

#include "Engine/Async/TaskScope.h"
#include "Features/Screens/ScreenService.h"
#include "Modules/StateMachine/State.h"

namespace Tilvane {

class MainMenuState : public Velmora::StateBase<> {
 public:
  explicit MainMenuState(std::unique_ptr<IScreenService> screenService)
      : _screenService(std::move(screenService)) {}

  Engine::Task<> OnEnter() override;
  Engine::Task<> OnExit() override { co_return; }

 private:
  Engine::Task<> ShowWelcome();

  std::unique_ptr<IScreenService> _screenService;
  Engine::Connection _play;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
