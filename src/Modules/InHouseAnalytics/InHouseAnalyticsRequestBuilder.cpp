/*
 * Turns a batch into one authorized request, adding to each event what is the same for the whole
 * app, such as platform and version.
 */
#include "Modules/InHouseAnalytics/InHouseAnalyticsRequestBuilder.h"

#include "Platform/BuildInfo.h"

namespace Velmora {

namespace {

const char* GetTargetPlatform(RuntimePlatform platform) {
  switch (platform) {
    case RuntimePlatform::IPhone: return "ios";
    case RuntimePlatform::Android: return "android";
    default: return "linux";
  }
}

}  // namespace

std::string InHouseAnalyticsRequestBuilder::CurrentUserId() const {
  if (!_userService.IsAuthorized()) return {};
  // A login without a default account gives the id of an empty UserInfo, not an empty text.
  return std::to_string(_userService.DefaultAccount().value_or(UserInfo()).userId);
}

AuthorizedHttpRequestData<InHouseAnalyticsRequest> InHouseAnalyticsRequestBuilder::BuildEvent(
    std::span<const EventInfo> events) const {
  // Read once, so that all events without an id in this batch get the same one.
  const std::string fallbackUserId = CurrentUserId();
  InHouseAnalyticsRequest request;
  // The events are copied, because the caller still needs the batch afterwards, for its removal or
  // for another attempt.
  for (const EventInfo& event : events) {
    request.events.push_back({.bundleId = ApplicationId,
                              .platform = GetTargetPlatform(_platform),
                              .eventTime = event.time,
                              .userId = event.userId.empty() ? fallbackUserId : event.userId,
                              .appsflyerId = _appsflyerId,
                              .eventName = event.eventName,
                              .eventValue = event.eventData,
                              .appVersion = LoadBuildInfo().version,
                              .eventUuid = event.uuid});
  }
  AuthorizedHttpRequestData<InHouseAnalyticsRequest> data;
  data.AddRoute(AnalyticsRoute).AddContent(std::move(request)).AddRetryService(RetryAfter({}));
  return data;
}

}  // namespace Velmora
