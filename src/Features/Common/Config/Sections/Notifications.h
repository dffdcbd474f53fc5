#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Records/Codec.h"

// The reminders that bring a player back.
namespace Tilvane::Config {

struct NotificationMessageConfig {
  std::string titleText;  // both are keys of the string table
  std::string bodyText;
  std::string smallIcon;
  std::string largeIcon;
  float hoursDelay = 0;  // since the player left; a message has one of the two
  float minutesDelay = 0;
  RECORD_FIELDS(titleText, bodyText, smallIcon, largeIcon, hoursDelay, minutesDelay)

  // Clamped to ten years either way.
  Velmora::Ticks Delay() const {
    constexpr double Most = 10 * 365 * 24 * 60;
    const double minutes = std::clamp(60.0 * hoursDelay + minutesDelay, -Most, Most);
    return std::chrono::duration_cast<Velmora::Ticks>(std::chrono::duration<double, std::ratio<60>>(minutes));
  }
};

struct NotificationMessagesConfig {
  std::vector<NotificationMessageConfig> dailyNotifications;
  std::vector<NotificationMessageConfig> sessionNotifications;  // one at a time, in turn
  NotificationMessageConfig lastNotificationMessage;
  RECORD_FIELDS(dailyNotifications, sessionNotifications, lastNotificationMessage)
};

// Notifications that would fall into the night are moved out of it.
struct NotificationNightTimeRemoteConfigData {
  std::string nightTimeStart;
  std::string nightTimeEnd;
  std::string nightPostponedTime;

  void Fields(auto& field) {
    field("night_time_start", nightTimeStart);
    field("night_time_end", nightTimeEnd);
    field("night_postponed_time", nightPostponedTime);
  }

  // Times of day, such as "22:00". Without one of them there is no night.
  std::optional<Velmora::DateTime> NightTimeStart() const { return Velmora::ParseTimeOfDay(nightTimeStart); }
  std::optional<Velmora::DateTime> NightTimeEnd() const { return Velmora::ParseTimeOfDay(nightTimeEnd); }
  std::optional<Velmora::DateTime> NightPostponedTime() const {
    return Velmora::ParseTimeOfDay(nightPostponedTime);
  }
};

}  // namespace Tilvane::Config
