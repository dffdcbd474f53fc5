#pragma once

#include <string>

#include "Modules/Di/Installer.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Velmora {

class IAdvertisingIdClient;
class IAppTrackingClient;
class ILogger;

// The device's advertising id, and whether the player allows ad tracking with it.
class IAdsIdentifierProvider : public IBootstrapInitialize {
 public:
  virtual bool IsEnabled() = 0;
  virtual std::string AdsId() const = 0;
};

// For a device without an advertising id, such as a desktop.
class AdsIdentifierProvider : public IAdsIdentifierProvider {
 public:
  Engine::Task<> Initialize() override { co_return; }
  bool IsEnabled() override { return false; }
  std::string AdsId() const override { return {}; }
};

class AndroidAdsIdentifierProvider : public IAdsIdentifierProvider {
 public:
  AndroidAdsIdentifierProvider(IAdvertisingIdClient& client, ILogger& logger)
      : _client(client), _logger(logger) {}

  Engine::Task<> Initialize() override { co_return UpdateIdentifierStatus(); }

  // Asks the platform at every call, because the player can change the setting while the game runs.
  bool IsEnabled() override;
  std::string AdsId() const override { return _adsId; }

 private:
  void UpdateIdentifierStatus();

  IAdvertisingIdClient& _client;
  ILogger& _logger;
  std::string _adsId;
  bool _isEnabled = false;
};

class IOSAdsIdentifierProvider : public IAdsIdentifierProvider {
 public:
  explicit IOSAdsIdentifierProvider(IAppTrackingClient& client) : _client(client) {}

  Engine::Task<> Initialize() override;
  bool IsEnabled() override;
  std::string AdsId() const override { return _adsId; }

 private:
  IAppTrackingClient& _client;
  std::string _adsId;
};

// Takes a phone's provider in a build that registers its client.
class AdsIdentifierInstaller : public Installer<AdsIdentifierInstaller> {
  void InternalInstall(ContainerBuilder& builder) override;
};

}  // namespace Velmora
