/*
 * Checks the clock against a scheduled race's dates, excluding both the start and end instants.
 */
#include "Features/Common/User/RaceData.h"

#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane::Record {

bool RaceScheduleItem::IsAvailable() const {
  const auto now = Velmora::DateTimeWrapper::Now();
  return startDate < now && now < endDate;
}

}  // namespace Tilvane::Record
