#pragma once

#include "Features/Common/Analytics/AnalyticsWrapper.h"

namespace Tilvane {

// The popup events of the daily puzzles. A plain struct that needs no registration.
struct DailyAnalytics {
  AnalyticsWrapper& analytics;

  void SendShowMainScreenPopup(int levelNum, int randomLevel) const;
  void SendShowMonthComplete(int levelNum, int randomLevel) const;
};

}  // namespace Tilvane
