/*
 * Declares the Android side of INotificationService. The number that the platform gives a
 * notification travels to callers as text and is parsed back when they clear it. Initialize comes
 * before sending, since it fills in the channel. The collaborators are held by reference and must
 * outlive the service.
 */
#pragma once

#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Shell/Notifications/NotificationService.h"
#include "Modules/Logging/Logger.h"
#include "Modules/UserSession/UserService.h"
#include "Platform/NotificationCenter.h"

namespace Tilvane {

// Sends notifications in the player's language on the game's one channel.
class AndroidNotificationService : public INotificationService {
 public:
  AndroidNotificationService(Velmora::NotificationCenter& platform,
                             const LoginAnalyticsSender& loginAnalytics,
                             const Velmora::IUserService& userService, Velmora::ILogger& logger)
      : _platform(platform), _loginAnalytics(loginAnalytics), _userService(userService), _logger(logger) {}

  Engine::Task<> Initialize() override;
  // An empty result means that nothing was sent. It may be passed to ClearNotification, which
  // ignores it.
  std::string SendNotification(const NotificationData& data) override;
  void CheckNotificationOpened() override;
  void ClearNotification(const std::string& id) override;
  void ClearNotificationsList() override;

 private:
  Velmora::NotificationCenter& _platform;
  const LoginAnalyticsSender& _loginAnalytics;
  const Velmora::IUserService& _userService;
  Velmora::ILogger& _logger;
  Velmora::NotificationChannel _channel;  // empty without the permission
};

}  // namespace Tilvane
