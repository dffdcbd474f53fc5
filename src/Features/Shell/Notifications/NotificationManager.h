#pragma once

#include <vector>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Shell/Notifications/NotificationService.h"
#include "Modules/AppEvents/ApplicationEvents.h"
#include "Modules/Logging/Logger.h"

namespace Tilvane {

class INotificationManager {
 public:
  virtual ~INotificationManager() = default;

  // Cancels what an earlier run has left and asks for the permission.
  virtual Engine::Task<> Initialize() = 0;

  // The general set is every daily message, the next session message and the last message.
  virtual void ScheduleGeneralNotifications() = 0;
  virtual void ClearGeneralNotifications() = 0;
  virtual void ClearAllNotification() = 0;

  // Moves the fire time out of the night. Returns the id, which is empty when nothing was scheduled.
  virtual std::string ScheduleNotification(NotificationData data) = 0;
  virtual void CancelNotification(const std::string& id) = 0;
};

// Schedules the general set when the game loses the focus, and cancels it when the player is back.
class NotificationManager : public INotificationManager, public Velmora::IApplicationEventsListener {
 public:
  NotificationManager(INotificationService& service,
                      const NotificationNightTimeRemoteConfigDataProvider& night,
                      const NotificationMessagesConfigProvider& messages, Velmora::ILogger& logger,
                      DeviceDataProvider& device, Velmora::IApplicationEventsListenerCollector& events)
      : _service(service),
        _night(night),
        _messages(messages),
        _logger(logger),
        _device(device),
        _events(events) {}

  Engine::Task<> Initialize() override;
  void ScheduleGeneralNotifications() override;
  void ClearGeneralNotifications() override;
  void ClearAllNotification() override;
  std::string ScheduleNotification(NotificationData data) override;
  void CancelNotification(const std::string& id) override;

  Engine::Task<> OnFocus(bool hasFocus) override;

 private:
  void ScheduleGeneral(const Config::NotificationMessageConfig& message);
  void ScheduleNextSessionMessage();
  void Log(const std::string& line) const;

  INotificationService& _service;
  const NotificationNightTimeRemoteConfigDataProvider& _night;
  const NotificationMessagesConfigProvider& _messages;
  Velmora::ILogger& _logger;
  DeviceDataProvider& _device;
  Velmora::IApplicationEventsListenerCollector& _events;
  std::vector<std::string> _generalNotifications;
  bool _isInitialized = false;
  Engine::Connection _listening;
};

}  // namespace Tilvane
