#pragma once

#include <string>

#include "Engine/Async/Task.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

struct NotificationData {
  std::string title, body;  // keys of the string table
  std::string icon;
  Velmora::DateTime fireTime;
  bool hasPlainTexts = false;  // title and body are shown as they are

  std::string ToString() const;
};

// Carries notifications to the platform.
class INotificationService {
 public:
  virtual ~INotificationService() = default;

  // Asks for the permission.
  virtual Engine::Task<> Initialize() = 0;

  // Returns the notification's id, or an empty text when nothing was sent.
  virtual std::string SendNotification(const NotificationData& data) = 0;

  // Reports to analytics when the game was opened from a notification.
  virtual void CheckNotificationOpened() = 0;

  virtual void ClearNotification(const std::string& id) = 0;
  virtual void ClearNotificationsList() = 0;
};

}  // namespace Tilvane
