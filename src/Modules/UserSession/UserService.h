#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Signal.h"
#include "Modules/Di/Installer.h"
#include "Modules/Records/Codec.h"

namespace Velmora {

// Never saved and never logged.
struct TokenPair {
  std::string accessToken, refreshToken;

  bool IsEmpty() const { return accessToken.empty(); }
  friend bool operator==(const TokenPair&, const TokenPair&) = default;
};

// One of the player's accounts on the backend.
struct UserInfo {
  int userId = 0;
  RECORD_FIELDS(userId)
};

// The player's session with the backend. It lives in memory only: every launch logs in anew.
class IUserService {
 public:
  virtual ~IUserService() = default;

  virtual const TokenPair& Token() const = 0;  // empty without a session
  virtual const std::vector<UserInfo>& Accounts() const = 0;

  std::optional<UserInfo> DefaultAccount() const {
    return Accounts().empty() ? std::nullopt : std::optional(Accounts().front());
  }
  bool IsAuthorized() const { return !Token().IsEmpty(); }

  // Raised by every login that has succeeded, but not by a token refresh.
  Engine::Signal<> Authorized;

  // Raised when the backend has ended the session. Only a new login helps.
  Engine::Signal<> Refused;
};

class IUserUpdateService {
 public:
  virtual ~IUserUpdateService() = default;

  virtual void UpdateToken(TokenPair token) = 0;  // an empty pair ends the session
  virtual void UpdateAccounts(std::vector<UserInfo> accounts) = 0;
  virtual void SetAuthorized() = 0;  // only raises Authorized
  virtual void SetRefused() = 0;     // ends the session and raises Refused
};

class UserService : public IUserService, public IUserUpdateService {
 public:
  const TokenPair& Token() const override { return _token; }
  const std::vector<UserInfo>& Accounts() const override { return _accounts; }

  void UpdateToken(TokenPair token) override { _token = std::move(token); }
  void UpdateAccounts(std::vector<UserInfo> accounts) override { _accounts = std::move(accounts); }
  void SetAuthorized() override { Authorized(); }
  void SetRefused() override {
    _token = {};
    Refused();
  }

 private:
  TokenPair _token;
  std::vector<UserInfo> _accounts;
};

class UserServiceInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override {
    builder.Single<UserService>().As<IUserService, IUserUpdateService>();
  }
};

}  // namespace Velmora
