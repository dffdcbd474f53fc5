#pragma once

#include "Modules/Backend/ResponseData.h"
#include "Modules/Http/HttpRequestService.h"

namespace Velmora {

// Calls the game's backend as the player who is logged in there. A call whose access token is refused is sent
// once more after a refresh. `buildRequest` is called for each send:
//   co_await service.Request<GdprResponse>([&] { return requestBuilder.Build(description); });
class IAuthorizedHttpRequestService {
 public:
  using BuildRequest = std::function<HttpRequest()>;

  virtual ~IAuthorizedHttpRequestService() = default;

  // Answers with the whole text of the reply.
  Engine::Task<HttpResponse<std::string>> Request(BuildRequest buildRequest) {
    return Send(std::move(buildRequest), {});
  }

  // Answers with the reply's `data` record. A successful reply may have none.
  template <class T>
  Engine::Task<HttpResponse<T>> Request(BuildRequest buildRequest) {
    const auto record = std::make_shared<std::optional<T>>();
    const auto text = co_await Send(std::move(buildRequest), [record](std::string_view body) {
      if (auto envelope = ParseResult<ResponseData<T>>(body)) *record = std::move(envelope->data);
    });
    co_return text.With(std::move(*record));
  }

 protected:
  static HttpResponse<std::string> NotAuthorizedUser() {
    return {{}, ErrorType::Unknown, "Not authorized user", ServerErrorCode::ApiJwtException};
  }

 private:
  virtual Engine::Task<HttpResponse<std::string>> Send(BuildRequest buildRequest, BodyParser parse) = 0;
};

}  // namespace Velmora
