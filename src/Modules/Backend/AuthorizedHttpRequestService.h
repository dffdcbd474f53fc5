#pragma once

#include "Engine/Async/SharedTask.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Backend/ResponseData.h"
#include "Modules/Http/HttpRequestService.h"
#include "Modules/UserSession/UserService.h"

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

// Calls that are refused together share one token refresh, and new calls wait for it. When the backend
// refuses that too, the session is over.
class AuthorizedHttpRequestService : public IAuthorizedHttpRequestService {
 public:
  AuthorizedHttpRequestService(IHttpRequestService& httpRequestService,
                               const AuthorizedRequestBuilder& requestBuilder,
                               const IUserService& userService, IUserUpdateService& userUpdateService)
      : _httpRequestService(httpRequestService),
        _requestBuilder(requestBuilder),
        _userService(userService),
        _userUpdateService(userUpdateService) {}

 private:
  // The type None lets a call go on; any other ends it.
  struct ErrorInfo {
    ErrorType type = ErrorType::None;
    std::string code, message;

    HttpResponse<std::string> ToResponse() const { return {{}, type, message, code}; }
  };

  Engine::Task<HttpResponse<std::string>> Send(BuildRequest buildRequest, BodyParser parse) override;
  HttpRequest WithCurrentToken(HttpRequest request) const;
  Engine::Task<ErrorInfo> HandleError(HttpResponse<std::string> failure, std::string sentToken);
  Engine::Task<ErrorInfo> RefreshToken();

  IHttpRequestService& _httpRequestService;
  const AuthorizedRequestBuilder& _requestBuilder;
  const IUserService& _userService;
  IUserUpdateService& _userUpdateService;
  Engine::SharedTask<ErrorInfo> _refreshTokenTask;
};

}  // namespace Velmora
