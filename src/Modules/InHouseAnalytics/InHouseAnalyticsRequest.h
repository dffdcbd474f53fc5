/*
 * Describes the body of an upload: a list of events made up of strings only. Fields pairs each
 * member with its key in the body, so a new member also needs a line there to be passed on.
 */
#pragma once

#include "Modules/Backend/AuthorizedRequest.h"

namespace Velmora {

inline constexpr const char* AnalyticsRoute = "api/event/log";

struct InHouseAnalyticsRequestData {
  std::string bundleId, platform, eventTime, userId, appsflyerId, eventName, eventValue, appVersion,
      eventUuid;

  void Fields(auto& field) {
    field("bundle_id", bundleId);
    field("platform", platform);
    field("event_time", eventTime);
    field("user_id", userId);
    field("appsflyer_id", appsflyerId);
    field("event_name", eventName);
    field("event_value", eventValue);
    field("app_version", appVersion);
    field("event_uuid", eventUuid);
  }
};

struct InHouseAnalyticsRequest : AuthorizedRequest {
  std::vector<InHouseAnalyticsRequestData> events;
  RECORD_FIELDS(events)
};

}  // namespace Velmora
