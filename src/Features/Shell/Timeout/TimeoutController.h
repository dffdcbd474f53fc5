#pragma once

#include <optional>

#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Modules/AppEvents/ApplicationEvents.h"

namespace Tilvane {

// Takes a player who returns after a long time in the background to the main menu, with fresh content. The
// menu disables it while it is shown.
class ITimeoutController {
 public:
  virtual ~ITimeoutController() = default;

  virtual void Enable() = 0;
  virtual void Disable() = 0;
};

class TimeoutController : public ITimeoutController, private Velmora::IApplicationEventsListener {
 public:
  TimeoutController(ChangeRootStateNotifier& notifier, const ApplicationDataConfigProvider& application,
                    Velmora::IApplicationEventsListenerCollector& applicationEvents,
                    IContentProvider& content, Engine::Loop& loop)
      : _notifier(notifier),
        _application(application),
        _applicationEvents(applicationEvents),
        _content(content),
        _loop(loop) {}

  void Enable() override;
  void Disable() override;

 private:
  Engine::Task<> OnPause(bool isPause) override { co_return Check(isPause); }
  Engine::Task<> OnFocus(bool isFocus) override { co_return Check(!isFocus); }
  void Check(bool isDeparture);

  ChangeRootStateNotifier& _notifier;
  const ApplicationDataConfigProvider& _application;
  Velmora::IApplicationEventsListenerCollector& _applicationEvents;
  IContentProvider& _content;
  Engine::Loop& _loop;
  std::optional<double> _departure;  // wall time
  std::optional<Engine::Connection> _listening;
};

}  // namespace Tilvane
