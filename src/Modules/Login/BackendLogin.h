#pragma once

#include "Engine/Async/SharedTask.h"
#include "Engine/Core/Signal.h"
#include "Modules/Login/LoginInfo.h"

namespace Velmora {

class AuthorizedRequestBuilder;
class IAdsEcpmProvider;
class IAppsFlyerIdProvider;
class ILogger;
class ILoginService;
class ILoginWatchdog;
class ISessionsTracker;
class IUserService;

class IBackendLogin {
 public:
  virtual ~IBackendLogin() = default;

  // Logs the device in. False when that has failed.
  virtual Engine::Task<bool> Initialize() = 0;

  // Logs the device in as soon as that is possible. Returns at once.
  virtual void KeepTrying() = 0;

  virtual bool IsLoggedIn() const = 0;

  // Raised after every successful login.
  Engine::Signal<> Authorized;
};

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
  void KeepTrying() override;
  bool IsLoggedIn() const override;

 private:
  Engine::Task<bool> Login();
  LoginInfo Describe() const;

  Services _services;
  Engine::Connection _authorized, _refused;
  Engine::SharedTask<bool> _login;
};

}  // namespace Velmora
