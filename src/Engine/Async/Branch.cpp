#include "Engine/Async/Branch.h"

#include "Engine/Async/TaskCount.h"

namespace Engine::Detail {

namespace {

thread_local BranchState* current = nullptr;
thread_local int runningCount = 0;

struct Counted {
  Counted() { ++runningCount; }
  ~Counted() { --runningCount; }
};

}  // namespace

BranchState* BranchState::Current() { return current; }

Branch BranchState::get_return_object() { return Branch(*this); }

void BranchState::Resume(std::coroutine_handle<> coroutine) {
  for (const BranchState* branch = this; branch; branch = branch->_parent) {
    if (branch->_isStopped) return;
  }
  for (BranchState* branch = this; branch; branch = branch->_parent) ++branch->_activeCalls;
  BranchState* const caller = std::exchange(current, this);
  coroutine.resume();
  current = caller;
  // Leave may destroy the branch, so its parent is read first.
  for (BranchState* branch = this; branch;) std::exchange(branch, branch->_parent)->Leave();
}

void BranchState::Leave() {
  if (--_activeCalls > 0) return;
  if (!_isOwned) return Frame().destroy();
  const auto suspended = _suspended;  // a copy, because the callback may destroy this branch
  suspended(Frame().done());
}

Branch::~Branch() {
  if (!_state) return;
  Stop();
  _state->_isOwned = false;
  if (!IsRunning()) _state->Frame().destroy();
}

void Branch::Start(BranchState* parent, std::function<void(bool)> suspended) {
  _state->_parent = parent;
  _state->_suspended = std::move(suspended);
  _state->Resume(_state->Frame());
}

Branch Watch(Task<> work, std::function<void(const std::exception_ptr&)> failed) {
  const Counted counted;
  // A local is destroyed before the promise, a parameter after it; branches below still read the promise.
  Task<> owned = std::move(work);
  std::exception_ptr failure;
  try {
    co_await std::move(owned);
  } catch (...) {
    failure = std::current_exception();
  }
  if (failure) failed(failure);
}

}  // namespace Engine::Detail

int Engine::RunningTaskCount() { return Detail::runningCount; }
