/*
 * Keeps the waiting coroutines sorted by due time, so only the first needs a look.
 */
#include "Engine/Loop/Clock.h"

#include <limits>

namespace Engine {

bool Clock::AdvanceTo(double now) {
  _now = now;
  // The first sleeper is looked up anew after each resumption, which may have added others.
  const bool isAnyDue = TimeToNext() <= 0;
  while (TimeToNext() <= 0) WaitList::Resume(*_sleepers.First());
  return isAnyDue;
}

double Clock::TimeToNext() {
  const auto* first = static_cast<Sleeper*>(_sleepers.First());
  return first ? first->due - _now : std::numeric_limits<double>::infinity();
}

void Clock::Add(Sleeper& sleeper, std::coroutine_handle<> continuation) {
  // Passes equal times too, so those resume in order of arrival.
  Waiter* later = _sleepers.First();
  while (later && static_cast<Sleeper*>(later)->due <= sleeper.due) later = _sleepers.After(*later);
  _sleepers.Add(sleeper, continuation, later);
}

}  // namespace Engine
