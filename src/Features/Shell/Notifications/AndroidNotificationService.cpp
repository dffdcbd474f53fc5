/*
 * Turns notification data into platform notifications and reports when the game was opened from
 * one. Initialize asks for the permission, registers the channel and then checks for such an
 * opening; later sends refer to that channel by its id.
 */
#include "Features/Shell/Notifications/AndroidNotificationService.h"

#include <charconv>

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

Engine::Task<> AndroidNotificationService::Initialize() {
  // Without the permission no channel is registered and the opening check is skipped.
  if (co_await _platform.RequestPermission() != Velmora::PermissionStatus::Allowed) co_return;
  _channel = {.id = "main_channel_id",
              .name = "Main Notifications Channel",
              .description = "Game notifications",
              .importance = Velmora::NotificationChannel::HighImportance};
  _platform.RegisterChannel(_channel);
  CheckNotificationOpened();
}

std::string AndroidNotificationService::SendNotification(const NotificationData& data) {
  // Both keys are checked before anything is sent, so a missing translation never produces a
  // half-filled notification. Plain texts skip the lookup.
  for (const std::string& key : {data.title, data.body}) {
    if (data.hasPlainTexts || DoesKeyExist(key)) continue;
    _logger.Error("Notification localization error, couldn't find {0} key", key);
    return {};
  }
  // The delay is rounded up to whole milliseconds, so that rounding can't make it fire before its
  // time: 0.2 ms becomes 1 ms.
  const Velmora::LocalNotification notification{
      .title = data.hasPlainTexts ? data.title : GetLocalizedString(data.title),
      .text = data.hasPlainTexts ? data.body : GetLocalizedString(data.body),
      .delay = std::chrono::ceil<std::chrono::milliseconds>(data.fireTime - Velmora::DateTimeWrapper::Now()),
      .smallIcon = "small_icon",
      .largeIcon = "large_icon",
      .showInForeground = true,
      .showTimestamp = true};
  return std::to_string(_platform.Send(notification, _channel.id));
}

void AndroidNotificationService::CheckNotificationOpened() {
  if (!_platform.WasOpenedFromNotification()) return;
  // Without a default account the event carries the user id of an empty UserInfo.
  _loginAnalytics.SendLocalNotificationOpenEvent(
      _userService.DefaultAccount().value_or(Velmora::UserInfo()).userId);
}

void AndroidNotificationService::ClearNotification(const std::string& id) {
  int number = 0;
  const char* const end = id.data() + id.size();
  // The whole text must be a number: "12" cancels 12, while "12a" and an empty id are ignored.
  if (std::from_chars(id.data(), end, number) == std::from_chars_result{end, {}}) _platform.Cancel(number);
}

void AndroidNotificationService::ClearNotificationsList() {
  _platform.CancelAll();
  _logger.Debug("Cleared all notifications!");
}

}  // namespace Tilvane
