#pragma once

#include <vector>

#include "Engine/Async/Task.h"
#include "Engine/Core/Holds.h"
#include "Engine/Loop/Clock.h"

namespace Velmora {

// The waits between the tries of something that keeps failing: one delay after the other, then the last one
// again and again.
class Backoff {
 public:
  Backoff(Engine::Clock& clock, std::vector<double> delays) : _clock(clock), _delays(std::move(delays)) {}

  // Both count as a retry, and give false at once while another wait is running.
  Engine::Task<bool> TryStartRetry() { return WaitFor(_count); }
  Engine::Task<bool> WaitFirstDelay() { return WaitFor(0); }

  // Whether the next wait would take the last delay, or there is none.
  bool IsAtLastDelay() const { return _count + 1 >= _delays.size(); }
  void ResetRetryCount() { _count = 0; }

 private:
  static constexpr double DefaultRetrySeconds = 2;  // for an empty list

  Engine::Task<bool> WaitFor(std::size_t retry);

  Engine::Clock& _clock;
  const std::vector<double> _delays;  // seconds
  std::size_t _count = 0;
  Engine::Holds _waits;
};

}  // namespace Velmora
