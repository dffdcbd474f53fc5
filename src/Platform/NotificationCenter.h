#pragma once

#include <chrono>
#include <string>

#include "Engine/Async/Task.h"

namespace Velmora {

enum class PermissionStatus {
  NotRequested,
  Allowed,
  Denied,
  DeniedDontAskAgain,
  RequestPending,
  NotificationsBlockedForApp
};

struct NotificationChannel {
  static constexpr int HighImportance = 4;

  std::string id, name, description;
  int importance = 0;
};

struct LocalNotification {
  std::string title, text;
  std::chrono::milliseconds delay{};  // from now until it is shown
  std::string smallIcon, largeIcon;
  bool showInForeground = false;
  bool showTimestamp = false;
};

// The system's local notifications. This one only logs them; each platform derives from it.
class NotificationCenter {
 public:
  virtual ~NotificationCenter() = default;

  // Ends when the player has decided.
  virtual Engine::Task<PermissionStatus> RequestPermission() { co_return PermissionStatus::Allowed; }
  virtual void RegisterChannel(const NotificationChannel& channel) {}

  // Returns the id that Cancel takes.
  virtual int Send(const LocalNotification& notification, const std::string& channelId);
  virtual void Cancel(int id) {}
  virtual void CancelAll() {}  // the shown and the scheduled ones

  virtual bool WasOpenedFromNotification() const { return false; }

 private:
  int _lastId = 0;
};

}  // namespace Velmora
