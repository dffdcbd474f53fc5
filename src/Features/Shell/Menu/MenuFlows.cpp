#include "Features/Shell/Menu/MenuFlows.h"

namespace Tilvane {

void MenuFlows::StartAction(Engine::Task<> action) {
  if (!_actions.IsAny()) _work.Start(RunAction(std::move(action)));
}

Engine::Task<> MenuFlows::RunAction(Engine::Task<> action) {
  const auto running = _actions.Take();
  Velmora::BlockSystem& counter = _coins.OverlayService().InteractivityBlocker;
  counter.Block(this);
  const Velmora::Disposable unblock([&] { counter.Unblock(this); });

  co_await std::move(action);
  co_await _loop.Until([this] { return !_notifier.isChangingState; });
}

Engine::Task<> MenuFlows::WhenQuiet(Engine::Task<> popups) {
  co_await _loop.Until(
      [this] { return !_actions.IsAny() && !_popups.IsAny() && !_notifier.isChangingState; });
  const auto open = _popups.Take();
  co_await std::move(popups);
}

}  // namespace Tilvane
