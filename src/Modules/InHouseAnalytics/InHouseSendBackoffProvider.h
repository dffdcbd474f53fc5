#pragma once

#include <algorithm>
#include <vector>

#include "Engine/Loop/Clock.h"

namespace Velmora {

// Spaces attempts after failures: the first delay after the first failure, and so on; the last one repeats.
class InHouseSendBackoffProvider {
 public:
  InHouseSendBackoffProvider(const Engine::Clock& clock, std::vector<int> retryDelaysMs)
      : _clock(clock), _retryDelaysMs(std::move(retryDelaysMs)) {}

  bool IsAttemptAllowed() const { return _clock.Now() >= _nextAttemptTime; }
  std::size_t ConsecutiveFailures() const { return _consecutiveFailures; }

  // Returns the delay in milliseconds.
  int OnFailure() {
    const int delay = _retryDelaysMs.empty()
                          ? 0
                          : _retryDelaysMs[std::min(_consecutiveFailures, _retryDelaysMs.size() - 1)];
    _nextAttemptTime = _clock.Now() + delay / 1000.0;
    ++_consecutiveFailures;
    return delay;
  }

  void OnSuccess() {
    _consecutiveFailures = 0;
    _nextAttemptTime = 0;
  }

  // Allows an attempt at once, but keeps the count.
  void OnForegroundResumed() { _nextAttemptTime = 0; }

 private:
  const Engine::Clock& _clock;
  std::vector<int> _retryDelaysMs;
  std::size_t _consecutiveFailures = 0;
  double _nextAttemptTime = 0;
};

}  // namespace Velmora
