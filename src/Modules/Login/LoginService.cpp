#include "Modules/Login/LoginService.h"

#include "Engine/Core/EnumName.h"
#include "Modules/Backend/ResponseData.h"

namespace Velmora {

namespace {

struct AuthorizationResponseData {
  std::string accessToken, refreshToken;
  std::vector<UserInfo> accounts;
  RECORD_FIELDS(accessToken, refreshToken, accounts)
};

}  // namespace

Engine::Task<bool> LoginService::Login(LoginInfo loginInfo, RequestOptions configuration) {
  _logger.Information("{0} Login", LogTag);
  return _deviceLogin.StartOrJoin(
      Authorize(_settings.route, {std::move(loginInfo), {}}, std::move(configuration)));
}

Engine::Task<bool> LoginService::Login(SocialLoginInfo loginInfo, RequestOptions configuration) {
  _logger.Information("{0} Social login", LogTag);
  return Authorize(_settings.routeSocial, std::move(loginInfo), std::move(configuration));
}

Engine::Task<bool> LoginService::Authorize(std::string route, SocialLoginInfo loginInfo,
                                           RequestOptions configuration) {
  auto request = co_await _requestData.BuildAuthorization(route, std::move(loginInfo), configuration);
  const auto reply = co_await _services.http.Request<ResponseData<AuthorizationResponseData>>(
      _services.requestBuilder.Build(std::move(request)));
  const auto data = reply.response ? reply.response->data : std::nullopt;
  if (!data || data->accessToken.empty()) {
    _logger.Error("{0} Authorization failed with error {1}", LogTag,
                  reply.errorType == ErrorType::None ? "no access token" : Engine::NameOf(reply.errorType));
    co_return false;
  }
  _services.session.UpdateToken({data->accessToken, data->refreshToken});
  _services.session.UpdateAccounts(data->accounts);
  _services.session.SetAuthorized();
  _logger.Information("{0} Authorization success. Token updated", LogTag);
  co_return true;
}

void LoginService::Flush() {
  _logger.Information("{0} Flush token", LogTag);
  _services.session.UpdateToken({});
  _services.session.UpdateAccounts({});
}

}  // namespace Velmora
