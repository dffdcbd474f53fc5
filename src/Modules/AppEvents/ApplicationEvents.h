#pragma once

#include <map>
#include <memory>

#include "Engine/Core/Signal.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Di/Installer.h"

namespace Velmora {

// Receives the application's pause and focus changes.
class IApplicationEventsListener {
 public:
  virtual ~IApplicationEventsListener() = default;
  virtual Engine::Task<> OnPause(bool isPause) { co_return; }
  virtual Engine::Task<> OnFocus(bool isFocus) { co_return; }
};

enum class ListenerPriorityLevel { High, Normal, Low };

class IApplicationEventsListenerCollector {
 public:
  virtual ~IApplicationEventsListenerCollector() = default;

  // The listener is called until the connection is destroyed. A call still running then is cancelled when the
  // frame ends.
  [[nodiscard]] virtual Engine::Connection AddListener(IApplicationEventsListener& listener,
                                                       ListenerPriorityLevel priorityLevel) = 0;
};

// Calls the listeners one after another, those of high priority first. The application awaits these before it
// lets the system pause or end it.
class ApplicationEventsInvoker : public IApplicationEventsListenerCollector {
 public:
  explicit ApplicationEventsInvoker(Engine::Loop& loop) : _loop(loop) {}

  Engine::Connection AddListener(IApplicationEventsListener& listener,
                                 ListenerPriorityLevel priorityLevel) override;

  Engine::Task<> InvokePause(bool isPause);
  Engine::Task<> InvokeFocus(bool isFocus);

 private:
  struct Registration;
  using Event = Engine::Task<> (IApplicationEventsListener::*)(bool);

  Engine::Task<> Invoke(Event event, bool value);

  Engine::Loop& _loop;
  std::multimap<ListenerPriorityLevel, std::weak_ptr<Registration>> _listeners;
};

class ApplicationEventSystemInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override {
    builder.Single<ApplicationEventsInvoker>()
        .As<IApplicationEventsListenerCollector, ApplicationEventsInvoker>();
  }
};

}  // namespace Velmora
