/*
 * Counts free slots and lends them out as tokens. Acquire takes a free slot or joins the queue; a
 * disposed token passes its slot to the first waiter or, without one, back to the count.
 */
#include "Modules/Tools/AsyncSemaphore.h"

#include <stdexcept>

#include "Engine/Core/Format.h"

namespace Velmora {

AsyncSemaphore::AsyncSemaphore(int count) : _maxCount(count), _currentCount(count) {
  if (count < 1) throw std::out_of_range("Count must be more then 0.");
}

Engine::Task<AsyncSemaphoreToken> AsyncSemaphore::Acquire() {
  if (_currentCount > 0) {
    --_currentCount;
  } else {
    co_await _queue.Wait();  // Release passes its slot to this waiter
  }
  co_return AsyncSemaphoreToken(*this);
}

std::string AsyncSemaphore::ToString() {
  int waiting = 0;
  for (auto* waiter = _queue.First(); waiter; waiter = _queue.After(*waiter)) ++waiting;
  return Engine::Fill("Semaphore {0}: {1}/{2} ({3})", _index, _currentCount, _maxCount, waiting);
}

void AsyncSemaphore::Release() {
  if (Engine::Waiter* next = _queue.First()) {
    // The count is not raised here, or a newcomer could take the slot that this waiter now owns.
    Engine::WaitList::Resume(*next);
  } else {
    ++_currentCount;
  }
}

void AsyncSemaphoreToken::Dispose() {
  // Clearing the pointer first makes a second Dispose do nothing.
  if (AsyncSemaphore* semaphore = std::exchange(_semaphore, nullptr)) semaphore->Release();
}

}  // namespace Velmora
