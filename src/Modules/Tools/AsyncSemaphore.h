#pragma once

#include <string>
#include <utility>

#include "Engine/Async/Task.h"
#include "Engine/Async/Waiting.h"

namespace Velmora {

class AsyncSemaphore;

// One slot of a semaphore, released when the token is destroyed.
class [[nodiscard]] AsyncSemaphoreToken {
 public:
  explicit AsyncSemaphoreToken(AsyncSemaphore& semaphore) : _semaphore(&semaphore) {}
  AsyncSemaphoreToken(AsyncSemaphoreToken&& other) noexcept
      : _semaphore(std::exchange(other._semaphore, nullptr)) {}
  AsyncSemaphoreToken& operator=(AsyncSemaphoreToken&&) = delete;
  ~AsyncSemaphoreToken() { Dispose(); }

  // The next waiter resumes inside this call.
  void Dispose();

 private:
  AsyncSemaphore* _semaphore;
};

// Admits a limited number of coroutines at a time, in order of arrival. It must outlive its tokens.
class AsyncSemaphore {
 public:
  explicit AsyncSemaphore(int count);

  // const auto slot = co_await semaphore.Acquire();
  Engine::Task<AsyncSemaphoreToken> Acquire();

  // Nobody holds a slot.
  bool IsEmpty() const { return _currentCount == _maxCount; }

  std::string ToString();

 private:
  friend class AsyncSemaphoreToken;
  void Release();

  static inline int _made = 0;
  const int _index = _made++;
  const int _maxCount;
  int _currentCount;
  Engine::WaitList _queue;
};

}  // namespace Velmora
