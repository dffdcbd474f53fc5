#pragma once

#include "Engine/Async/SharedTask.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/UserSession/UserService.h"

namespace Velmora {

// Calls that are refused together share one token refresh, and new calls wait for it.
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
