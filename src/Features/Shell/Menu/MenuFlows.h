#pragma once

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Holds.h"
#include "Engine/Loop/Loop.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Currency/CurrencyService.h"

namespace Tilvane {

// Runs what goes on during one visit to the menu, so that nothing opens over anything else. Every flow ends
// with the visit, and one that fails is logged and leaves the menu usable.
class MenuFlows {
 public:
  MenuFlows(Engine::Loop& loop, const ChangeRootStateNotifier& notifier, CurrencyService& coins)
      : _loop(loop), _notifier(notifier), _coins(coins) {}

  // For what the player asks for. Dropped while a transition or another action runs; an action that has
  // requested a root state counts as running until the transition has ended.
  void StartAction(Engine::Task<> action);

  // For popups that open by themselves: runs them as soon as nothing is open or starting.
  Engine::Task<> WhenQuiet(Engine::Task<> popups);

  // For timers and chains, which don't occupy the menu.
  void Start(Engine::Task<> work) { _work.Start(std::move(work)); }

  void Cancel() { _work.Cancel(); }

 private:
  Engine::Task<> RunAction(Engine::Task<> action);
  Velmora::Disposable BlockCoinCounter(const void* source);

  Engine::Loop& _loop;
  const ChangeRootStateNotifier& _notifier;
  CurrencyService& _coins;
  Engine::Holds _actions, _popups;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
