#include "Platform/DesktopNotificationCenter.h"

#include <condition_variable>
#include <mutex>

#include "Platform/Programs.h"

namespace Velmora {

int DesktopNotificationCenter::Send(const LocalNotification& notification, const std::string& channelId) {
  const int id = NotificationCenter::Send(notification, channelId);
  const auto due = std::chrono::system_clock::now() + notification.delay;
  _timers.emplace(id, [=](const std::stop_token& stop) {
    std::mutex mutex;
    std::unique_lock lock(mutex);
    std::condition_variable_any().wait_until(lock, stop, due, [] { return false; });
    if (!stop.stop_requested()) StartProgram({"notify-send", "--", notification.title, notification.text});
  });
  return id;
}

}  // namespace Velmora
