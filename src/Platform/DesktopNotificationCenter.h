#pragma once

#include <map>
#include <thread>

#include "Platform/NotificationCenter.h"

namespace Velmora {

// Shows notifications with notify-send, for as long as the game is running.
class DesktopNotificationCenter : public NotificationCenter {
 public:
  int Send(const LocalNotification& notification, const std::string& channelId) override;
  void Cancel(int id) override { _timers.erase(id); }
  void CancelAll() override { _timers.clear(); }

 private:
  std::map<int, std::jthread> _timers;  // threads, because a minimised game runs no frames
};

}  // namespace Velmora
