#include "Features/Shell/Timeout/TimeoutController.h"

namespace Tilvane {

void TimeoutController::Enable() {
  if (!_listening) _listening = _applicationEvents.AddListener(*this, Velmora::ListenerPriorityLevel::Normal);
}

void TimeoutController::Disable() {
  _listening.reset();
  _departure.reset();
}

void TimeoutController::Check(bool isDeparture) {
  const double now = _loop.WallTime().Now();
  if (isDeparture) {
    _departure = now;
    return;
  }
  // A return raises two events; the second finds no departure.
  const auto departure = std::exchange(_departure, std::nullopt);
  const int limit = _application.Config().timeout;
  if (!departure || limit < 1 || now - *departure <= limit) return;
  _content.ForceContentUpdate();
  _notifier.RequestMainMenu();
}

}  // namespace Tilvane
