#include "Engine/Loop/Clock.h"

namespace Engine {

void Clock::AdvanceTo(double now) {
  _now = now;
  while (auto* first = static_cast<Sleeper*>(_sleepers.First())) {
    if (first->due > _now) return;
    WaitList::Resume(*first);
  }
}

void Clock::Add(Sleeper& sleeper, std::coroutine_handle<> continuation) {
  Waiter* later = _sleepers.First();
  while (later && static_cast<Sleeper*>(later)->due <= sleeper.due) later = _sleepers.After(*later);
  _sleepers.Add(sleeper, continuation, later);
}

}  // namespace Engine
