/*
 * Adds a waiter together with the branch running at that moment, and later resumes it through that
 * branch, already unlinked.
 */
#include "Engine/Async/Waiting.h"

#include "Engine/Async/Branch.h"

namespace Engine {

void WaitList::Add(Waiter& waiter, std::coroutine_handle<> continuation, Waiter* before) {
  waiter._continuation = continuation;
  waiter._branch = Detail::BranchState::Current();
  waiter.InsertBefore(before ? *before : _end);
}

void WaitList::Resume(Waiter& waiter) {
  waiter.Unlink();
  waiter._branch->Resume(waiter._continuation);
}

}  // namespace Engine
