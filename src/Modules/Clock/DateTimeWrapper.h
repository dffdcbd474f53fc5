#pragma once

#include "Engine/Loop/Clock.h"
#include "Modules/Clock/DateTime.h"
#include "Modules/Di/InstanceContainer.h"
#include "Modules/ServerTime/ServerTime.h"

namespace Velmora {

// The clock for all days, schedules and rewards: the server's time when it is known, otherwise the device's,
// both in the device's time zone.
class DateTimeWrapper {
 public:
  static DateTime Now();
  static DateTime Today();

  // Now, clamped to the range of the daily challenges.
  static DateTime NowDaily() { return ClampDaily(Now()); }
  static DateTime TodayDaily() { return ClampDaily(Today()); }

  static DateTime EarliestAvailableDailyDate();
  static DateTime LatestAvailableDailyDate() { return _latestDailyDate; }
  // The daily content says how far it reaches; until then the range is its first day.
  static void SetLatestAvailableDailyDate(const DateTime& date) { _latestDailyDate = date; }

  // A time outside the range of the daily challenges becomes the start of its first or last day.
  static DateTime ClampDaily(const DateTime& value);
  static bool IsInDailyRange(const DateTime& value);
  static bool IsLessThanDailyRange(const DateTime& value);
  static bool IsMoreThanDailyRange(const DateTime& value);

  // Whole seconds since that time; negative for a future time.
  static int GetSecondsFrom(const DateTime& time);

  // Sets a time source for as long as the handle is kept.
  static Disposable SetDeviceClock(Engine::Clock& clock) { return _deviceClock.Attach(clock); }
  static Disposable SetServerTime(IServerTime& serverTime) { return _serverTime.Attach(serverTime); }

 private:
  static inline InstanceContainer<Engine::Clock> _deviceClock;
  static inline InstanceContainer<IServerTime> _serverTime;
  static inline DateTime _latestDailyDate = EarliestAvailableDailyDate();
};

}  // namespace Velmora
