#pragma once

#include "Modules/InternetReachability/InternetReachability.h"
#include "Modules/Login/BackendLogin.h"

namespace Tilvane {

// Whether the backend can be asked for anything now.
class RemoteConnectionService {
 public:
  RemoteConnectionService(Velmora::IBackendLogin& backendLogin,
                          const Velmora::IInternetReachabilityProvider& internetReachabilityProvider);

  bool CanPerformRemoteOperations() const;

  // Logs in, unless the player is. False without a network, and while another login runs.
  Engine::Task<bool> TryAuthorize();

 private:
  Velmora::IBackendLogin& _backendLogin;
  const Velmora::IInternetReachabilityProvider& _internetReachabilityProvider;
  bool _isAuthorized = false;  // since the network was last seen to be gone
  bool _isAuthorizationRequested = false;
  Engine::Connection _authorized;
};

}  // namespace Tilvane
