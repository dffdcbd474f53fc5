#pragma once

#include "Engine/Loop/Clock.h"
#include "Modules/Clock/DateTime.h"
#include "Modules/Di/InstanceContainer.h"
#include "Modules/ServerTime/ServerTime.h"

namespace Velmora {

// The clock that every day, schedule and reward of the game goes by: the server's time while one is known,
// else the device's, both as the player's wall clock shows them.
class DateTimeWrapper {
 public:
  static DateTime Now();
  static DateTime Today();

  // The same within the days for which there are daily challenges.
  static DateTime NowDaily() { return ClampDaily(Now()); }
  static DateTime TodayDaily() { return ClampDaily(Today()); }

  static DateTime EarliestAvailableDailyDate();
  static DateTime LatestAvailableDailyDate() { return _latestDailyDate; }
  // The daily content says how far it reaches; until then the range is its first day.
  static void SetLatestAvailableDailyDate(const DateTime& date) { _latestDailyDate = date; }

  // A time on one of the days stays as it is; any other becomes the start of the first or the last day.
  static DateTime ClampDaily(const DateTime& value);
  static bool IsInDailyRange(const DateTime& value);
  static bool IsLessThanDailyRange(const DateTime& value);
  static bool IsMoreThanDailyRange(const DateTime& value);

  // Whole seconds since then; negative for a time to come.
  static int GetSecondsFrom(const DateTime& time);

  // What the clock goes by until the handle goes.
  static Disposable SetDeviceClock(Engine::Clock& clock) { return _deviceClock.Attach(clock); }
  static Disposable SetServerTime(IServerTime& serverTime) { return _serverTime.Attach(serverTime); }

 private:
  static inline InstanceContainer<Engine::Clock> _deviceClock;
  static inline InstanceContainer<IServerTime> _serverTime;
  static inline DateTime _latestDailyDate = EarliestAvailableDailyDate();
};

}  // namespace Velmora
