#include "Modules/InHouseAnalytics/InHouseUploader.h"

namespace Velmora {

bool InHouseUploader::IsAuthorized() const {
  return _services.requestBuilder.HasServer() && _services.userService.IsAuthorized();
}

Engine::Task<ErrorType> InHouseUploader::Upload(std::span<const EventInfo> events) {
  if (!_services.reachability.IsReachable()) co_return ErrorType::WebRequestError;
  const auto response = co_await _services.requestService.Request(
      [&] { return _services.requestBuilder.Build(_requestData.BuildEvent(events)); });
  co_return response.errorType;
}

}  // namespace Velmora
