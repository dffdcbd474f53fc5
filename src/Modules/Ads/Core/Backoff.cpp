#include "Modules/Ads/Core/Backoff.h"

#include <algorithm>

#include "Modules/Di/Disposable.h"

namespace Velmora {

Engine::Task<bool> Backoff::WaitFor(std::size_t retry) {
  if (std::exchange(_isWaiting, true)) co_return false;
  const Disposable idle([this] { _isWaiting = false; });
  co_await _clock.Delay(_delays.empty() ? DefaultRetrySeconds : _delays[std::min(retry, _delays.size() - 1)]);
  ++_count;
  co_return true;
}

}  // namespace Velmora
