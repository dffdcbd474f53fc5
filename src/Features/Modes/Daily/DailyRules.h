#pragma once

#include "Features/Common/User/DailyChallengeData.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

// What the player's record says about a date, as seen on a given day. Dates are at midnight.
struct DailyRules {
  const Record::DailyChallengeData& record;
  Velmora::DateTime today;
  bool isAdsOnForMissedDays = false;

  bool IsDateCompleted(const Velmora::DateTime& date) const;

  // A day from the first visit up to yesterday that was neither begun nor unlocked. It costs a video.
  bool IsMissedDate(const Velmora::DateTime& date) const;

  bool IsMonthCompleted(const Velmora::DateTime& date) const;

  // Null unless the day is begun and not completed.
  const Record::DailyDayData* GetProgressByDate(const Velmora::DateTime& date) const;
};

}  // namespace Tilvane
