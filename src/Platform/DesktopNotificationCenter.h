#pragma once

#include <map>
#include <thread>

#include "Platform/NotificationCenter.h"

namespace Velmora {

// Hands notifications to the desktop's systemd, which shows them with notify-send also when the game has long
// been closed. Without systemd they are shown for as long as the game is running.
class DesktopNotificationCenter : public NotificationCenter {
 public:
  struct Setup {
    std::string iconFolder;
    std::vector<std::string> openGame;  // the command for a click on a notification
    bool wasOpenedFromNotification = false;
  };

  explicit DesktopNotificationCenter(Setup setup) : _setup(std::move(setup)) {}

  int Send(const LocalNotification& notification, const std::string& channelId) override;
  void Cancel(int id) override;
  void CancelAll() override;

  // Until the next notification is sent.
  bool WasOpenedFromNotification() const override { return _setup.wasOpenedFromNotification; }

 private:
  std::string IconOf(const LocalNotification& notification) const;
  std::vector<std::string> ScheduleCommand(int id, std::chrono::system_clock::time_point due,
                                           const LocalNotification& notification) const;

  Setup _setup;
  std::map<int, std::jthread> _sending;  // threads, because a minimised game runs no frames
};

}  // namespace Velmora
