#pragma once

#include "Modules/InternetReachability/InternetReachability.h"
#include "Modules/Login/BackendLogin.h"

namespace Tilvane {

// Tells whether backend requests can be made now.
class RemoteConnectionService {
 public:
  RemoteConnectionService(Velmora::IBackendLogin& backendLogin,
                          const Velmora::IInternetReachabilityProvider& internetReachabilityProvider)
      : _backendLogin(backendLogin), _internetReachabilityProvider(internetReachabilityProvider) {}

  bool CanPerformRemoteOperations() const;

  // Logs in if necessary. Returns false without a network; the login then follows when there is one.
  Engine::Task<bool> TryAuthorize();

 private:
  Velmora::IBackendLogin& _backendLogin;
  const Velmora::IInternetReachabilityProvider& _internetReachabilityProvider;
};

}  // namespace Tilvane
