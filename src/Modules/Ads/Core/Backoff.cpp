/*
 * Waits out one delay of the list and refuses a second wait while the first still runs.
 */
#include "Modules/Ads/Core/Backoff.h"

#include <algorithm>

namespace Velmora {

Engine::Task<bool> Backoff::WaitFor(std::size_t retry) {
  if (_waits.IsAny()) co_return false;
  const auto wait = _waits.Take();
  // With delays {1, 2, 4}, retry 1 waits 2 seconds and retry 7 waits 4.
  co_await _clock.Delay(_delays.empty() ? DefaultRetrySeconds : _delays[std::min(retry, _delays.size() - 1)]);
  ++_count;
  co_return true;
}

}  // namespace Velmora
