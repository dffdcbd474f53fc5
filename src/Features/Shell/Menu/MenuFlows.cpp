/*
 * Runs actions and popups under two separate holds: an action keeps out other actions, while
 * popups wait for both holds and for any transition.
 */
#include "Features/Shell/Menu/MenuFlows.h"

#include "Modules/Tools/ScopedBlock.h"

namespace Tilvane {

void MenuFlows::StartAction(Engine::Task<> action) {
  if (!_actions.IsAny() && !_notifier.IsChangingState()) _work.Start(RunAction(std::move(action)));
}

Engine::Task<> MenuFlows::RunAction(Engine::Task<> action) {
  // Both are locals of the coroutine, so they are released however the action ends, even by an
  // exception.
  const auto running = _actions.Take();
  const auto block = BlockCoinCounter(&_actions);
  co_await std::move(action);
  co_await _notifier.EndOfTransition();
}

Engine::Task<> MenuFlows::WhenQuiet(Engine::Task<> popups) {
  co_await _loop.Until(
      [this] { return !_actions.IsAny() && !_popups.IsAny() && !_notifier.IsChangingState(); });
  // Taken straight after the wait, with no await between, so that other waiting popups find it
  // held.
  const auto open = _popups.Take();
  const auto block = BlockCoinCounter(&_popups);
  co_await std::move(popups);
}

// The counter lies in a layer above the menu's popups, so their scrims don't cover it.
Velmora::Disposable MenuFlows::BlockCoinCounter(const void* source) {
  // The source keeps the two blocks apart: an action can start while popups are open, and the end
  // of one must not lift the other's block.
  return Velmora::ScopedBlock(_coins.OverlayService().InteractivityBlocker, source);
}

}  // namespace Tilvane
