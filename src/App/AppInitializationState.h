#pragma once

#include "App/StartUp/StartUpSequence.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Modules/StateMachine/State.h"

namespace Tilvane {

// The first root state. It has no screen: the splash covers it.
class AppInitializationState : public Velmora::StateBase<> {
 public:
  AppInitializationState(StartUpSequence& sequence, ChangeRootStateNotifier& notifier, Engine::Loop& loop)
      : _sequence(sequence), _notifier(notifier), _loop(loop) {}

  Engine::Task<> OnEnter() override;
  Engine::Task<> OnExit() override { co_return; }

 private:
  Engine::Task<> InitializeBootstrap();

  StartUpSequence& _sequence;
  ChangeRootStateNotifier& _notifier;
  Engine::Loop& _loop;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
