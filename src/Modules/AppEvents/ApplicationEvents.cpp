/*
 * Calls the listeners in turn and waits for each before the next. The connection that AddListener
 * returns keeps the registration alive, and the map holds only weak pointers, so destroying the
 * connection both removes the listener and ends a call in progress.
 */
#include "Modules/AppEvents/ApplicationEvents.h"

#include "Engine/Async/Combine.h"
#include "Engine/Async/Completion.h"
#include "Engine/Core/Console.h"

namespace Velmora {

struct ApplicationEventsInvoker::Registration {
  ~Registration() { removed.Set(); }
  IApplicationEventsListener& listener;
  Engine::Completion<> removed;
};

Engine::Connection ApplicationEventsInvoker::AddListener(IApplicationEventsListener& listener,
                                                         ListenerPriorityLevel priorityLevel) {
  // Expired entries stay in the map until the next listener is added; Invoke skips them.
  std::erase_if(_listeners, [](const auto& entry) { return entry.second.expired(); });
  std::shared_ptr<Registration> registration(new Registration{listener, {}});
  _listeners.emplace(priorityLevel, registration);
  return Engine::Connection(std::move(registration));
}

Engine::Task<> ApplicationEventsInvoker::InvokePause(bool isPause) {
  return Invoke(&IApplicationEventsListener::OnPause, isPause);
}

Engine::Task<> ApplicationEventsInvoker::InvokeFocus(bool isFocus) {
  return Invoke(&IApplicationEventsListener::OnFocus, isFocus);
}

Engine::Task<> ApplicationEventsInvoker::Invoke(Event event, bool value) {
  // A listener may be removed inside its own call, so that call is cancelled only when the frame ends.
  const auto untilGone = [](Engine::Loop& loop, Engine::Completion<> removed) -> Engine::Task<> {
    co_await removed.Wait();
    co_await loop.EndOf(Engine::Phase::EndOfFrame);
  };
  // Iterates over a copy, because listeners may be added or removed meanwhile.
  for (const auto& [priority, entry] : std::multimap(_listeners)) {
    auto registration = entry.lock();
    if (!registration) continue;
    IApplicationEventsListener& listener = registration->listener;
    Engine::Task<> gone = untilGone(_loop, registration->removed);
    // Without this the local pointer would keep the registration alive through the call, and a
    // removal would go unnoticed until the call had ended. The line above has to come first, as it
    // still reads the registration.
    registration.reset();
    try {
      co_await Engine::AnyOf((listener.*event)(value), std::move(gone));
    } catch (...) {
      Engine::Console::WriteException("A listener of the application's events has failed",
                                      std::current_exception());
    }
  }
}

}  // namespace Velmora
