#pragma once

#include "Engine/Async/SharedTask.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Http/HttpRequestService.h"
#include "Modules/Login/LoginRequestDataBuilder.h"
#include "Modules/UserSession/UserService.h"

namespace Velmora {

class ILoginService {
 public:
  virtual ~ILoginService() = default;

  // True when the backend has accepted the login and the session is stored. A failure leaves the session
  // alone. Whoever asks while a login runs gets the result of that one.
  virtual Engine::Task<bool> Login(LoginInfo loginInfo, RequestOptions configuration) = 0;

  // Ends the session.
  virtual void Flush() = 0;
};

class ISocialLoginService {
 public:
  virtual ~ISocialLoginService() = default;
  virtual Engine::Task<bool> Login(SocialLoginInfo loginInfo, RequestOptions configuration) = 0;
};

class LoginService : public ILoginService, public ISocialLoginService {
 public:
  struct Services {
    IHttpRequestService& http;
    IUserUpdateService& session;
    const AuthorizedRequestBuilder& requestBuilder;
    const LoginRequestDataBuilder::Services& requestData;
  };

  LoginService(const Services& services, LoginSettings settings, ModuleLogger logger)
      : _services(services),
        _settings(std::move(settings)),
        _logger(logger),
        _requestData(services.requestData, logger) {}

  Engine::Task<bool> Login(LoginInfo loginInfo, RequestOptions configuration) override;
  Engine::Task<bool> Login(SocialLoginInfo loginInfo, RequestOptions configuration) override;
  void Flush() override;

 private:
  static constexpr const char* LogTag = "[LoginService]";

  Engine::Task<bool> Authorize(std::string route, SocialLoginInfo loginInfo, RequestOptions configuration);

  Services _services;
  LoginSettings _settings;
  ModuleLogger _logger;
  LoginRequestDataBuilder _requestData;
  Engine::SharedTask<bool> _deviceLogin;
};

}  // namespace Velmora
