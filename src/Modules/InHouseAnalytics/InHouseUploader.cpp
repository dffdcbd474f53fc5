#include "Modules/InHouseAnalytics/InHouseUploader.h"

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

bool InHouseUploader::IsAuthorized() const {
  return _services.requestBuilder.HasServer() && _services.userService.IsAuthorized();
}

std::string InHouseUploader::CurrentUserId() const {
  const IUserService& user = _services.userService;
  return user.IsAuthorized() ? std::to_string(user.DefaultAccount().value_or(UserInfo()).userId) : "";
}

Engine::Task<ErrorType> InHouseUploader::Upload(std::span<const EventInfo> events) {
  if (!_services.reachability.IsReachable()) co_return ErrorType::WebRequestError;
  const auto response = co_await _services.requestService.Request(
      [&] { return _services.requestBuilder.Build(BuildEvent(events)); });
  co_return response.errorType;
}

AuthorizedHttpRequestData<InHouseAnalyticsRequest> InHouseUploader::BuildEvent(
    std::span<const EventInfo> events) const {
  const std::string fallbackUserId = CurrentUserId();
  InHouseAnalyticsRequest request;
  for (const EventInfo& event : events) {
    request.events.push_back({.bundleId = ApplicationId,
                              .platform = GetTargetPlatform(_services.platform),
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
