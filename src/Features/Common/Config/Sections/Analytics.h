#pragma once

#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

// Routing of analytics events.
namespace Tilvane::Config {

struct AppsflyerData {
  std::string androidPackageName;
  std::string appStoreAppId;
  bool isEnabled = false;

  void Fields(auto& field) {
    field("android_package_name", androidPackageName);
    field("app_store_app_id", appStoreAppId);
    field("is_enabled", isEnabled);
  }
};

struct TechAnalyticsConfig {
  bool isAssetDownloadAnalyticsEnabled = false;
  RECORD_FIELDS(isAssetDownloadAnalyticsEnabled)
};

// None of these events is sent to any of these services.
struct ExcludedEvent {
  std::vector<std::string> eventsName;
  std::vector<std::string> analyticsTypes;
  RECORD_FIELDS(eventsName, analyticsTypes)
};

struct AnalyticsEventFilterData {
  std::vector<ExcludedEvent> excludedEvents;
  RECORD_FIELDS(excludedEvents)
};

}  // namespace Tilvane::Config
