#pragma once

#include "Modules/Http/HttpRequest.h"

namespace Velmora {

inline constexpr const char* HeaderApiKey = "X-API-KEY";
inline constexpr const char* HeaderAcceptEncoding = "accept-encoding";

// The base of every record that the backend receives. A derived record lists only its own fields; the request
// builder sets `ts` and writes it before them; a GET has it as its query.
struct AuthorizedRequest {
  std::string ts;  // Unix time in milliseconds on the device's clock

  void Fields(auto&) {}
};

// A call to the game's backend; its route lies below the game's end point:
//   AuthorizedHttpRequestData<GdprRequest>().AddRoute("api/gdpr/create").AddContent({})
// Calls through IAuthorizedHttpRequestService need no token here: it puts the current one on every send.
template <std::derived_from<AuthorizedRequest> TContent = AuthorizedRequest>
struct AuthorizedHttpRequestData : RequestDescription<TContent> {
  static constexpr int InternalTimeoutSeconds = 5;

  explicit AuthorizedHttpRequestData(std::string accessToken = {})
      : RequestDescription<TContent>(InternalTimeoutSeconds, {3000, 10000}) {
    this->header = {{HeaderApiKey, std::move(accessToken)}, {HeaderAcceptEncoding, "gzip"}};
  }
};

// What a caller may change about one call. What is not set keeps the call's default.
struct RequestOptions {
  int timeoutSeconds = 0;
  std::shared_ptr<IRequestRetryService> retryService;

  template <class TContent>
  void ApplyTo(RequestDescription<TContent>& data) const {
    if (timeoutSeconds != 0) data.timeoutSeconds = timeoutSeconds;
    if (retryService) data.retryService = retryService;
  }
};

}  // namespace Velmora
