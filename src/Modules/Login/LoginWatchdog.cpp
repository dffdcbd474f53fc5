#include "Modules/Login/LoginWatchdog.h"

#include "Engine/Loop/Loop.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Modules/Login/LoginService.h"

namespace Velmora {

void LoginWatchdog::Run(LoginInfo loginInfo) {
  Run([loginInfo = std::move(loginInfo)] { return loginInfo; });
}

void LoginWatchdog::Run(std::function<LoginInfo()> supplier) {
  if (!supplier) return _logger.Error("{0} LoginInfo is null. Can't run watchdog.", LogTag);
  if (!_checking.IsIdle())
    return _logger.Warning("{0} Already running. You should not run it twice.", LogTag);
  if (_services.session.IsAuthorized()) {
    return _logger.Information("{0} User is already authorized. Stop running.", LogTag);
  }
  _logger.Information("{0} Login Watchdog Run.", LogTag);
  _checking.Start(Check(std::move(supplier)));
}

void LoginWatchdog::Dispose() {
  if (_checking.IsIdle()) return;
  _checking.Cancel();
  _logger.Information("{0} Cancelled.", LogTag);
  _logger.Information("{0} Stop running.", LogTag);
}

Engine::Task<> LoginWatchdog::Check(std::function<LoginInfo()> supplier) {
  try {
    while (!_services.session.IsAuthorized()) {
      if (_services.network.IsReachable()) co_await TryLogin(supplier());
      _logger.Information("{0} Rechecking authorization status in {1} seconds", LogTag,
                          _settings.loginDelaySec);
      // Also after a success, or else a backend that refuses the tokens it has just issued would get one
      // login after another.
      co_await _services.loop.GameTime().Delay(_settings.loginDelaySec);
    }
  } catch (const Engine::Cancelled&) {
    _logger.Information("{0} Cancelled.", LogTag);
  } catch (...) {
    _logger.Error(std::current_exception(), "{0} Can't re authorize.", LogTag);
  }
  _logger.Information("{0} Stop running.", LogTag);
}

Engine::Task<> LoginWatchdog::TryLogin(LoginInfo loginInfo) {
  _logger.Information("{0} Try update authorization status", LogTag);
  const bool isAuthorized =
      co_await _services.login.Login(std::move(loginInfo), {.retryService = RetryAfter({})});
  _logger.Information("{0} User is authorized : {1}", LogTag, isAuthorized);
}

}  // namespace Velmora
