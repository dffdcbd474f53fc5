/*
 * Asks the backend for a dynamic floor price. Both request kinds go through Send, which tries once
 * and, after an error, a second time 3 seconds later. If that fails as well, the caller gets an
 * empty optional and no error type.
 */
#include "Modules/Ads/Floors/DynamicFloorApiService.h"

#include "Engine/Loop/Loop.h"
#include "Modules/Ads/AdsSettings.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"

namespace Velmora {

template <class Request>
Engine::Task<DynamicFloorData> DynamicFloorApiService::Send(Request request) {
  AuthorizedHttpRequestData<Request> data;
  data.AddRoute(_settings.apiRoute).AddContent(std::move(request)).AddRetryService(RetryAfter({}));
  // Both attempts build from the same `data`, which stays alive in the coroutine's frame until the
  // second one is over.
  const auto attempt = [&] {
    return _requests.Request<DynamicFloorResponse>([&] { return _requestBuilder.Build(data); });
  };

  auto reply = co_await attempt();
  if (reply.errorType != ErrorType::None) {
    co_await _loop.GameTime().Delay(DelayBetweenRequest);
    reply = co_await attempt();
  }
  co_return reply.errorType == ErrorType::None ? reply.response : std::nullopt;
}

Engine::Task<DynamicFloorData> DynamicFloorApiService::RequestFloor(DynamicFloorRequest request) {
  // The request was passed by value, so the caller's copy keeps its 0.
  if (request.impressionNumber == 0) request.impressionNumber = 1;
  return Send(std::move(request));
}

Engine::Task<DynamicFloorData> DynamicFloorApiService::RequestV3Floor(DynamicV3FloorRequest request) {
  return Send(std::move(request));
}

}  // namespace Velmora
