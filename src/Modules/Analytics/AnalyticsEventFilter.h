#pragma once

#include <map>
#include <string>
#include <vector>

#include "Modules/Analytics/AnalyticsType.h"

namespace Velmora {

// The kinds of destination that an event must not reach, by the event's name.
class AnalyticsEventFilter {
 public:
  using Names = std::vector<std::string>;

  void AddFilter(const std::string& eventFilter, AnalyticsType analyticsTypes);
  void AddFilters(const Names& eventFilters, AnalyticsType analyticsTypes);
  void ClearFilters(const Names& eventFilters, AnalyticsType analyticsTypes);
  void ClearAllEventFiltersForAdapters(AnalyticsType analyticsTypes);

  // Afterwards exactly these events are blocked for these kinds.
  void SetEventFiltersForAdapters(const Names& eventFilters, AnalyticsType analyticsTypes);

  // Whether the event is blocked for all of these kinds.
  bool IsFilterSet(const std::string& eventName, AnalyticsType analyticsTypes) const;

 private:
  std::map<std::string, AnalyticsType> _blocked;  // no mask is empty
};

}  // namespace Velmora
