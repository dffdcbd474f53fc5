/*
 * Logs in to the backend on demand: without a network it leaves the login to later attempts,
 * otherwise it awaits one unless already logged in.
 */
#include "Features/Common/Connection/RemoteConnectionService.h"

namespace Tilvane {

bool RemoteConnectionService::CanPerformRemoteOperations() const {
  return _internetReachabilityProvider.IsReachable() || _backendLogin.IsLoggedIn();
}

Engine::Task<bool> RemoteConnectionService::TryAuthorize() {
  if (!_internetReachabilityProvider.IsReachable()) {
    _backendLogin.KeepTrying();
    co_return false;
  }
  co_return _backendLogin.IsLoggedIn() || co_await _backendLogin.Initialize();
}

}  // namespace Tilvane
