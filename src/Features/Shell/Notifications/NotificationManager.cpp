/*
 * Plans local notifications around the game's focus. Each message passes through
 * ScheduleNotification, which moves its time out of the night and gives it to the service; the ids
 * of the general set are collected so that just those can be cancelled later. Initialize must
 * finish before focus changes have an effect.
 */
#include "Features/Shell/Notifications/NotificationManager.h"

#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTime;
using Velmora::DateTimeWrapper;

namespace {

// The hour of the day from 0 to 23, with minutes dropped, so the night is compared in whole hours.
std::chrono::hours HourOf(const DateTime& time) {
  return std::chrono::floor<std::chrono::hours>(time - time.Date());
}

// A time in the night becomes the postponed time of the same date, which may be earlier.
DateTime OutOfTheNight(const DateTime& time, const Config::NotificationNightTimeRemoteConfigData& night) {
  const auto start = night.NightTimeStart(), end = night.NightTimeEnd(),
             postponed = night.NightPostponedTime();
  // With any of the three times missing there is no night, and the time stays as it is.
  if (!start || !end || !postponed) return time;
  const bool isAfterStart = HourOf(time) >= HourOf(*start), isBeforeEnd = HourOf(time) < HourOf(*end);
  // For a night from 22:00 to 8:00 either condition is enough, as 23:10 is after the start and
  // 3:00 before the end. For one from 1:00 to 6:00 both must hold. The end hour is outside: 8:15
  // is day. Equal start and end hours give no night.
  const bool crossesMidnight = HourOf(*start) > HourOf(*end);
  const bool isNight = crossesMidnight ? isAfterStart || isBeforeEnd : isAfterStart && isBeforeEnd;
  return isNight ? time.Date() + std::chrono::floor<std::chrono::minutes>(*postponed - postponed->Date())
                 : time;
}

}  // namespace

Engine::Task<> NotificationManager::Initialize() {
  // Listening begins before the awaits below, so OnFocus can be called early; the initialized flag
  // makes it ignore such calls.
  _listening = _events.AddListener(*this, Velmora::ListenerPriorityLevel::High);
  _service.ClearNotificationsList();
  co_await _service.Initialize();
  _isInitialized = true;
}

Engine::Task<> NotificationManager::OnFocus(bool hasFocus) {
  if (!_isInitialized || !_night.Config().isPresent) co_return;
  if (hasFocus) {
    _service.CheckNotificationOpened();
    ClearGeneralNotifications();
  } else {
    ScheduleGeneralNotifications();
  }
}

void NotificationManager::ScheduleGeneralNotifications() {
  // Cancelling first keeps a repeated call from scheduling the set twice.
  ClearGeneralNotifications();
  for (const auto& message : _messages.Config().dailyNotifications) ScheduleGeneral(message);
  ScheduleNextSessionMessage();
  ScheduleGeneral(_messages.Config().lastNotificationMessage);
}

void NotificationManager::ScheduleNextSessionMessage() {
  const auto& messages = _messages.Config().sessionNotifications;
  if (messages.empty()) return;
  const int last = _device.DeviceData().notificationSaveData.lastSessionNotificationId;
  // Takes turns through the list: with three messages 0 leads to 1, 1 to 2 and 2 back to 0. A
  // stored index outside the list, as after the configuration got shorter, also starts again at 0.
  // The signed size keeps the comparison with an int sound.
  const int next = last >= 0 && last < std::ssize(messages) - 1 ? last + 1 : 0;
  _device.UpdateNotificationId(next);
  ScheduleGeneral(messages[next]);
}

void NotificationManager::ScheduleGeneral(const Config::NotificationMessageConfig& message) {
  // A message is skipped only when both texts are empty.
  if (message.titleText.empty() && message.bodyText.empty()) return;
  _generalNotifications.push_back(
      ScheduleNotification({.title = message.titleText,
                            .body = message.bodyText,
                            .icon = message.largeIcon,
                            .fireTime = DateTimeWrapper::Now() + message.Delay()}));
}

std::string NotificationManager::ScheduleNotification(NotificationData data) {
  data.fireTime = OutOfTheNight(data.fireTime, _night.Config());
  // The postponed time is on the same date and may have passed. With a postponed time of 9:30, a
  // message planned at 20:00 for 23:10 becomes 9:30 today and, with the added day, 9:30 tomorrow.
  // One for 3:00 tomorrow becomes 9:30 tomorrow and needs no extra day.
  if (data.fireTime < DateTimeWrapper::Now()) data.fireTime = data.fireTime + std::chrono::days(1);
  std::string id = _service.SendNotification(data);
  Log("Scheduled notification with id " + id + "\n" + data.ToString());
  return id;
}

void NotificationManager::ClearGeneralNotifications() {
  // The exchange empties the list before the loop, so each stored id is cancelled once.
  for (const std::string& id : std::exchange(_generalNotifications, {})) _service.ClearNotification(id);
  Log("General Notifications canceled");
}

void NotificationManager::ClearAllNotification() {
  _service.ClearNotificationsList();
  Log("All notifications canceled");
}

void NotificationManager::CancelNotification(const std::string& id) {
  _service.ClearNotification(id);
  Log("notification " + id + " canceled");
}

void NotificationManager::Log(const std::string& line) const {
  _logger.Debug("[NotificationManager] {0}", line);
}

}  // namespace Tilvane
