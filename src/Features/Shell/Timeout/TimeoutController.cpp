/*
 * Notes the time when the app is left and, on return, compares the time away with the configured
 * limit. Past the limit it asks for new content and then for the main menu.
 */
#include "Features/Shell/Timeout/TimeoutController.h"

#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

void TimeoutController::Enable() {
  // A second Enable doesn't add a second listener.
  if (!_listening) _listening = _applicationEvents.AddListener(*this, Velmora::ListenerPriorityLevel::Normal);
}

void TimeoutController::Disable() {
  _listening.reset();
  // Forgotten, so that a departure from before doesn't count after the next Enable.
  _departure.reset();
}

void TimeoutController::Check(bool isDeparture) {
  Velmora::ILogger& logger = Logger();
  const double now = _loop.WallTime().Now();
  if (isDeparture) {
    logger.Debug("TimeoutController registering exit, {0}", now);
    _departure = now;
    return;
  }
  // A return raises two events; the second finds no departure.
  const auto departure = std::exchange(_departure, std::nullopt);
  if (!departure) return;
  const int limit = _application.Config().timeout;
  if (limit < 1)
    return logger.Debug("TimeoutController ignored - timeout time is less than zero, {0}", limit);
  const double elapsed = now - *departure;
  // With a limit of 300, an absence of exactly 300 changes nothing and 301 leads to the menu. A
  // clock set back gives a negative time, which also changes nothing.
  if (elapsed <= limit) {
    return logger.Debug("TimeoutController doesn't require transition, {0} > {1}", elapsed, limit);
  }
  logger.Debug("TimeoutController requesting Main Menu transition, {0} > {1}", elapsed, limit);
  _content.ForceContentUpdate();
  _notifier.RequestMainMenu();
}

}  // namespace Tilvane
