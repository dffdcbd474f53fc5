/*
 * Logs each notification and counts up the ids from 1; DesktopNotificationCenter::Send calls this
 * first and uses the id for its own scheduling.
 */
#include "Platform/NotificationCenter.h"

#include "Engine/Core/Console.h"
#include "Engine/Core/Format.h"

namespace Velmora {

int NotificationCenter::Send(const LocalNotification& notification, const std::string&) {
  const auto minutes = std::chrono::round<std::chrono::minutes>(notification.delay).count();
  Engine::Console::Write(Engine::ConsoleLevel::Message,
                         Engine::Fill("Notification in {0} minutes: {1}", minutes, notification.title));
  return ++_lastId;
}

}  // namespace Velmora
