#include "Modules/Login/BackendLogin.h"

#include "Modules/Ads/AdsEcpmProvider.h"
#include "Modules/Login/AppsFlyerIdProvider.h"
#include "Modules/Login/LoginService.h"
#include "Modules/Login/LoginWatchdog.h"
#include "Modules/Sessions/SessionService.h"

namespace Velmora {

BackendLogin::BackendLogin(const Services& services)
    : _services(services),
      _authorized(services.session.Authorized.Subscribe([this] { Authorized(); })),
      _refused(services.session.Refused.Subscribe([this] { KeepTrying(); })) {}

bool BackendLogin::IsLoggedIn() const { return _services.session.IsAuthorized(); }

void BackendLogin::KeepTrying() {
  if (_services.requestBuilder.HasServer()) _services.watchdog.Run(Describe());
}

LoginInfo BackendLogin::Describe() const {
  return {.externalAnalyticsId = _services.attribution.AppsFlyerId(),
          .isFirstSession = _services.launches.SessionNumber() == 1,
          .interEcpm = _services.ads.AdEcpm()};
}

Engine::Task<bool> BackendLogin::Login() {
  if (!_services.requestBuilder.HasServer()) co_return false;
  const LoginInfo loginInfo = Describe();
  _services.logger.Debug("BackendLogin info: ecpm={0}", loginInfo.interEcpm);
  bool isLoggedIn = false;
  std::exception_ptr failure;
  try {
    isLoggedIn = co_await _services.login.Login(loginInfo, {});
  } catch (...) {
    failure = std::current_exception();
  }
  _services.watchdog.Run(loginInfo);
  if (failure) std::rethrow_exception(failure);
  co_return isLoggedIn;
}

}  // namespace Velmora
