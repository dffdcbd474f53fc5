#include "Features/Common/Connection/RemoteConnectionService.h"

namespace Tilvane {

RemoteConnectionService::RemoteConnectionService(
    Velmora::IBackendLogin& backendLogin,
    const Velmora::IInternetReachabilityProvider& internetReachabilityProvider)
    : _backendLogin(backendLogin),
      _internetReachabilityProvider(internetReachabilityProvider),
      _authorized(backendLogin.Authorized.Subscribe([this] { _isAuthorized = true; })) {}

bool RemoteConnectionService::CanPerformRemoteOperations() const {
  return _internetReachabilityProvider.IsReachable() || _backendLogin.IsLoggedIn();
}

Engine::Task<bool> RemoteConnectionService::TryAuthorize() {
  if (!_internetReachabilityProvider.IsReachable()) {
    _isAuthorized = false;
    co_return false;
  }
  if (_requests.IsAny()) co_return false;
  if (_isAuthorized) co_return true;
  const auto request = _requests.Take();
  co_return co_await _backendLogin.Initialize();
}

}  // namespace Tilvane
