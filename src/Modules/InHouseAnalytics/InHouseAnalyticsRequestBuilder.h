#pragma once

#include <span>

#include "Modules/InHouseAnalytics/EventInfo.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsRequest.h"
#include "Modules/UserSession/UserService.h"
#include "Platform/RuntimePlatform.h"

namespace Velmora {

// Describes the upload of a batch of events.
class InHouseAnalyticsRequestBuilder {
 public:
  InHouseAnalyticsRequestBuilder(const IUserService& userService, const RuntimePlatform& platform)
      : _userService(userService), _platform(platform) {}

  void Initialize(const BaseParams& params) { _appsflyerId = params.appsflyerId; }

  // Empty while nobody is logged in.
  std::string CurrentUserId() const;

  // Events that were recorded before the login get the id of the player who is logged in now.
  AuthorizedHttpRequestData<InHouseAnalyticsRequest> BuildEvent(std::span<const EventInfo> events) const;

 private:
  const IUserService& _userService;
  const RuntimePlatform& _platform;
  std::string _appsflyerId;
};

}  // namespace Velmora
