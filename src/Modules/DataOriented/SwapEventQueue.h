#pragma once

#include <cstddef>
#include <vector>

namespace Velmora {

// Events added during one tick are read by every system during the next. Adding while reading is safe.
template <class TType, class TData>
class SwapEventQueue {
 public:
  struct EventContainer {
    TType Event;
    TData Payload;
  };

  SwapEventQueue() {
    _queueToProcess.reserve(InitialCapacity);
    _queueToFill.reserve(InitialCapacity);
  }

  void Add(TType eventType, const TData& payload = {}) { _queueToFill.push_back({eventType, payload}); }

  // The events of the previous tick, in the order in which they were added.
  std::size_t Count() const { return _queueToProcess.size(); }
  auto begin() const { return _queueToProcess.begin(); }
  auto end() const { return _queueToProcess.end(); }

  // Ends a tick, and tells whether there are events to read in the next one.
  bool CleanSwap() {
    _queueToProcess.swap(_queueToFill);
    _queueToFill.clear();
    return !_queueToProcess.empty();
  }

 private:
  static constexpr std::size_t InitialCapacity = 16;

  std::vector<EventContainer> _queueToProcess;
  std::vector<EventContainer> _queueToFill;
};

// Ends a tick for all of them, and tells whether any has events to read in the next one.
bool CleanSwapAll(auto&... queues) { return (0 + ... + queues.CleanSwap()) > 0; }

}  // namespace Velmora
