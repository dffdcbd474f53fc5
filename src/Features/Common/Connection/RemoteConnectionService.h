#pragma once

#include "Engine/Core/Holds.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Modules/Login/BackendLogin.h"

namespace Tilvane {

// Tells whether backend requests can be made now.
class RemoteConnectionService {
 public:
  RemoteConnectionService(Velmora::IBackendLogin& backendLogin,
                          const Velmora::IInternetReachabilityProvider& internetReachabilityProvider);

  bool CanPerformRemoteOperations() const;

  // Logs in if necessary. Returns false without a network and while another login runs.
  Engine::Task<bool> TryAuthorize();

 private:
  Velmora::IBackendLogin& _backendLogin;
  const Velmora::IInternetReachabilityProvider& _internetReachabilityProvider;
  bool _isAuthorized = false;  // reset when the network is lost
  Engine::Holds _requests;
  Engine::Connection _authorized;
};

}  // namespace Tilvane
