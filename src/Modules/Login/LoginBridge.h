#pragma once

#include "Engine/Async/SharedTask.h"
#include "Modules/Login/BackendLogin.h"

namespace Velmora {

class AuthorizedRequestBuilder;
class IAdsEcpmProvider;
class IAppsFlyerIdProvider;
class ILogger;
class ILoginService;
class ILoginWatchdog;
class ISessionsTracker;
class IUserService;

// Gathers what the game knows of the player, logs in once, and leaves further attempts to the watchdog. The
// login goes on when its caller stops waiting.
class BackendLogin : public IBackendLogin {
 public:
  struct Services {
    ILoginService& login;
    IUserService& session;
    const ISessionsTracker& launches;
    ILoginWatchdog& watchdog;
    ILogger& logger;
    const IAdsEcpmProvider& ads;
    const IAppsFlyerIdProvider& attribution;
    const AuthorizedRequestBuilder& requestBuilder;
  };

  explicit BackendLogin(const Services& services);

  Engine::Task<bool> Initialize() override { return _login.StartOrJoin(Login()); }
  bool IsLoggedIn() const override;

 private:
  Engine::Task<bool> Login();

  Services _services;
  Engine::Connection _authorized;
  Engine::SharedTask<bool> _login;
};

}  // namespace Velmora
