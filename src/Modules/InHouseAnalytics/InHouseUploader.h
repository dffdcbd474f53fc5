#pragma once

#include <span>

#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/InHouseAnalytics/EventInfo.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsRequest.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Modules/UserSession/UserService.h"
#include "Platform/RuntimePlatform.h"

namespace Velmora {

// Sends a batch of events to the backend, in a single attempt.
class InHouseUploader {
 public:
  struct Services {
    const IUserService& userService;
    IAuthorizedHttpRequestService& requestService;
    const AuthorizedRequestBuilder& requestBuilder;
    const IInternetReachabilityProvider& reachability;
    const RuntimePlatform& platform;
  };

  explicit InHouseUploader(const Services& services) : _services(services) {}

  void Initialize(const BaseParams& params) { _appsflyerId = params.appsflyerId; }

  // Whether there is a server, and the player is logged in there.
  bool IsAuthorized() const;

  // Empty while nobody is logged in.
  std::string CurrentUserId() const;

  // The events must outlive the task. Without a network it fails at once and sends nothing.
  Engine::Task<ErrorType> Upload(std::span<const EventInfo> events);

 private:
  AuthorizedHttpRequestData<InHouseAnalyticsRequest> BuildEvent(std::span<const EventInfo> events) const;

  Services _services;
  std::string _appsflyerId;
};

}  // namespace Velmora
