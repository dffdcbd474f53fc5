#pragma once

#include <coroutine>
#include <utility>

namespace Engine {

namespace Detail {
class BranchState;
}

// A suspended coroutine's place in the list it waits in. It lives in the coroutine's own frame: when the
// frame is destroyed, the waiter takes itself out of the list and is never resumed.
class Waiter {
 public:
  Waiter() = default;
  Waiter(const Waiter&) = delete;
  Waiter& operator=(const Waiter&) = delete;
  ~Waiter() { Unlink(); }

 private:
  friend class WaitList;

  void Unlink() {
    if (!_next) return;
    _previous->_next = _next;
    _next->_previous = _previous;
    _previous = _next = nullptr;
  }

  void InsertBefore(Waiter& other) {
    _previous = other._previous;
    _next = &other;
    _previous->_next = this;
    other._previous = this;
  }

  Waiter* _previous = nullptr;
  Waiter* _next = nullptr;
  std::coroutine_handle<> _continuation;
  Detail::BranchState* _branch = nullptr;
};

// Suspended coroutines in the order in which they began to wait. Resuming one may destroy others, add new
// ones or destroy the list itself.
class WaitList {
 public:
  WaitList() { _end._previous = _end._next = &_end; }
  ~WaitList() {
    while (!IsEmpty()) _end._next->Unlink();
  }

  bool IsEmpty() const { return _end._next == &_end; }
  Waiter* First() { return IsEmpty() ? nullptr : _end._next; }
  Waiter* After(Waiter& waiter) { return waiter._next == &_end ? nullptr : waiter._next; }

  void Add(Waiter& waiter, std::coroutine_handle<> continuation) { Add(waiter, continuation, nullptr); }
  void Add(Waiter& waiter, std::coroutine_handle<> continuation, Waiter* before);

  void MoveTo(WaitList& other, Waiter& waiter) {
    waiter.Unlink();
    waiter.InsertBefore(other._end);
  }

  static void Resume(Waiter& waiter);

  // Resumes everyone who waits now; whoever begins to wait meanwhile waits for the next time.
  void ResumeAll() {
    WaitList now;
    now.TakeFrom(*this);
    while (Waiter* first = now.First()) Resume(*first);
  }

  // co_await list.Wait(): until the next ResumeAll.
  auto Wait() {
    struct Awaiter : Waiter {
      explicit Awaiter(WaitList& list) : _list(list) {}
      bool await_ready() const { return false; }
      void await_suspend(std::coroutine_handle<> continuation) { _list.Add(*this, continuation); }
      void await_resume() const {}
      WaitList& _list;
    };
    return Awaiter(*this);
  }

 private:
  void TakeFrom(WaitList& other) {
    if (other.IsEmpty()) return;
    _end._next = std::exchange(other._end._next, &other._end);
    _end._previous = std::exchange(other._end._previous, &other._end);
    _end._next->_previous = _end._previous->_next = &_end;
  }

  Waiter _end;
};

}  // namespace Engine
