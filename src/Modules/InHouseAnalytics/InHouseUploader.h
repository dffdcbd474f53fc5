#pragma once

#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsRequestBuilder.h"
#include "Modules/InternetReachability/InternetReachability.h"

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

  explicit InHouseUploader(const Services& services)
      : _services(services), _requestData(services.userService, services.platform) {}

  void Initialize(const BaseParams& params) { _requestData.Initialize(params); }

  // Whether there is a server, and the player is logged in there.
  bool IsAuthorized() const;

  // Empty while nobody is logged in.
  std::string CurrentUserId() const { return _requestData.CurrentUserId(); }

  // The events must outlive the task. Without a network it fails at once and sends nothing.
  Engine::Task<ErrorType> Upload(std::span<const EventInfo> events);

 private:
  Services _services;
  InHouseAnalyticsRequestBuilder _requestData;
};

}  // namespace Velmora
