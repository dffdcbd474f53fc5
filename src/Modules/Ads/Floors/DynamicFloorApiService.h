#pragma once

#include <optional>
#include <string>

#include "Engine/Async/Task.h"
#include "Modules/Backend/AuthorizedRequest.h"

namespace Engine {
class Loop;
}

namespace Velmora {

class AuthorizedRequestBuilder;
class IAuthorizedHttpRequestService;
struct AdsSettings;

struct DynamicFloorRequest : AuthorizedRequest {
  std::string revenue;
  std::string adSource;
  std::string advertisementType;
  std::string requestType;
  int impressionNumber = 0;
  int impressionTry = 0;
  std::string adUnitId;
  RECORD_FIELDS(revenue, adSource, advertisementType, requestType, impressionNumber, impressionTry, adUnitId)
};

struct DynamicV3FloorRequest : DynamicFloorRequest {
  int sessionCounter = 0;

  void Fields(auto& field) {
    DynamicFloorRequest::Fields(field);
    field("sessionCounter", sessionCounter);
  }
};

struct DynamicFloorResponse {
  std::string adFloor;  // a price, passed on as it is; may be empty
  std::string requestId;
  bool useFallback = false;  // only in answers to a V3 request
  RECORD_FIELDS(adFloor, requestId, useFallback)
};

using DynamicFloorData = std::optional<DynamicFloorResponse>;  // empty after a failure

// The client of the floor server. It makes two attempts.
class DynamicFloorApiService {
 public:
  static constexpr double DelayBetweenRequest = 3;

  DynamicFloorApiService(IAuthorizedHttpRequestService& requests,
                         const AuthorizedRequestBuilder& requestBuilder, const AdsSettings& settings,
                         Engine::Loop& loop)
      : _requests(requests), _requestBuilder(requestBuilder), _settings(settings), _loop(loop) {}

  // An impression number of 0 is sent as 1.
  Engine::Task<DynamicFloorData> RequestFloor(DynamicFloorRequest request);
  Engine::Task<DynamicFloorData> RequestV3Floor(DynamicV3FloorRequest request);

 private:
  template <class Request>
  Engine::Task<DynamicFloorData> Send(Request request);

  IAuthorizedHttpRequestService& _requests;
  const AuthorizedRequestBuilder& _requestBuilder;
  const AdsSettings& _settings;
  Engine::Loop& _loop;
};

}  // namespace Velmora
