#pragma once

#include <functional>

#include "Engine/Async/TaskScope.h"
#include "Modules/Logging/ModuleLogger.h"
#include "Modules/Login/LoginInfo.h"

namespace Engine {
class Loop;
}

namespace Velmora {

class IInternetReachabilityProvider;
class ILoginService;
class IUserService;

class ILoginWatchdog {
 public:
  virtual ~ILoginWatchdog() = default;

  // Logs in until there is a session, with a pause after every attempt. While there is no network, nothing is
  // sent. Returns at once; does nothing while it is running.
  virtual void Run(LoginInfo loginInfo) = 0;
};

struct LoginWatchdogSettings {
  bool isVerboseLogging = false;
  int loginDelaySec = 10;  // between two attempts
};

class LoginWatchdog : public ILoginWatchdog {
 public:
  struct Services {
    ILoginService& login;
    const IUserService& session;
    const IInternetReachabilityProvider& network;
    Engine::Loop& loop;
  };

  LoginWatchdog(const Services& services, LoginWatchdogSettings settings, ModuleLogger logger)
      : _services(services), _settings(settings), _logger(logger) {}
  ~LoginWatchdog() override { Dispose(); }

  void Run(LoginInfo loginInfo) override;
  void Run(std::function<LoginInfo()> supplier);  // asked for every attempt
  void Dispose();                                 // stops it

 private:
  static constexpr const char* LogTag = "[LoginWatchdog]";

  Engine::Task<> Check(std::function<LoginInfo()> supplier);
  Engine::Task<> TryLogin(LoginInfo loginInfo);

  Services _services;
  LoginWatchdogSettings _settings;
  ModuleLogger _logger;
  Engine::TaskScope _checking;
};

}  // namespace Velmora
