/*
 * Rebuilds the analytics event filter from the configuration's list of excluded events each time
 * the content is updated.
 */
#include "Features/Common/Analytics/AnalyticsEventFilterConfigBridge.h"

#include "Features/Common/Config/ConfigsProvider.h"

namespace Tilvane {

void AnalyticsEventFilterConfigBridge::Initialize() {
  _contentUpdated = _configs.ContentUpdated.Subscribe([this] { Apply(); });
}

void AnalyticsEventFilterConfigBridge::Apply() {
  // Filters are only added below, so without this an exclusion dropped from the configuration
  // would stay in force.
  _filter.ClearAllEventFiltersForAdapters(Velmora::AnalyticsType::AllPossible);
  for (const auto& excluded : _configs.GetConfig().data.configs.analyticsEventFilterData.excludedEvents) {
    for (const std::string& name : excluded.analyticsTypes) {
      // A name that doesn't parse is skipped, and the others still apply.
      if (const auto kinds = Velmora::ParseAnalyticsType(name))
        _filter.AddFilters(excluded.eventsName, *kinds);
    }
  }
}

}  // namespace Tilvane
