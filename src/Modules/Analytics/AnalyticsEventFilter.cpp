/*
 * Keeps a mask of blocked destination kinds for each event name. Every change goes through
 * AddFilter, which drops empty masks, so a name is in the map only while something is blocked for
 * it.
 */
#include "Modules/Analytics/AnalyticsEventFilter.h"

namespace Velmora {

void AnalyticsEventFilter::AddFilter(const std::string& eventFilter, AnalyticsType analyticsTypes) {
  // A new name starts with an empty mask, and repeated calls add kinds to those already blocked.
  if (analyticsTypes != AnalyticsType{}) _blocked[eventFilter] = _blocked[eventFilter] | analyticsTypes;
}

void AnalyticsEventFilter::AddFilters(const Names& eventFilters, AnalyticsType analyticsTypes) {
  for (const std::string& name : eventFilters) AddFilter(name, analyticsTypes);
}

void AnalyticsEventFilter::ClearFilters(const Names& eventFilters, AnalyticsType analyticsTypes) {
  for (const std::string& name : eventFilters) {
    // The entry is taken out and only its remaining kinds are put back. If none remain, the name
    // stays out.
    if (const auto entry = _blocked.extract(name)) AddFilter(name, Without(entry.mapped(), analyticsTypes));
  }
}

void AnalyticsEventFilter::ClearAllEventFiltersForAdapters(AnalyticsType analyticsTypes) {
  // The old map is moved out first, because AddFilter writes to _blocked during the loop.
  for (const auto& [name, kinds] : std::exchange(_blocked, {}))
    AddFilter(name, Without(kinds, analyticsTypes));
}

void AnalyticsEventFilter::SetEventFiltersForAdapters(const Names& eventFilters,
                                                      AnalyticsType analyticsTypes) {
  ClearAllEventFiltersForAdapters(analyticsTypes);
  AddFilters(eventFilters, analyticsTypes);
}

bool AnalyticsEventFilter::IsFilterSet(const std::string& eventName, AnalyticsType analyticsTypes) const {
  const auto entry = _blocked.find(eventName);
  return entry != _blocked.end() && Contains(entry->second, analyticsTypes);
}

}  // namespace Velmora
