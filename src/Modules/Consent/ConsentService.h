/*
 * Provides two implementations of the consent interface and the installer that picks one by
 * useTimeoutLogic. ConsentService talks to the platform and holds the status.
 * ConsentTimeoutDecorator owns such a service, forwards to it and adds behaviour only in TryShow,
 * which it ends early if the update takes too long. The platform and the loop are held by
 * reference and must outlive the service.
 */
#pragma once

#include "Engine/Async/TaskScope.h"
#include "Modules/Consent/Consent.h"
#include "Modules/Di/Installer.h"
#include "Modules/Logging/ModuleLogger.h"
#include "Platform/ConsentPlatform.h"

namespace Engine {
class Loop;
}

namespace Velmora {

struct ConsentSettings {
  bool isTestModeEnabled = false;  // sends the debug settings and logs; has no effect in the players' build
  DebugGeography debugGeography = DebugGeography::Disabled;
  std::vector<std::string> testDevicesHashedId = {};
  bool useTimeoutLogic = true;
  // Used only with useTimeoutLogic, and limits only the time spent in Pending.
  float timeoutSeconds = 4;
};

class ConsentService : public IConsentService {
 public:
  ConsentService(ConsentPlatform& platform, Engine::Loop& loop, const ConsentSettings& settings)
      : _platform(platform), _loop(loop), _settings(settings), _logger(settings.isTestModeEnabled) {}

  Velmora::ConsentStatus ConsentStatus() const override { return _status; }
  Velmora::ConsentFormStatus ConsentFormStatus() override;
  // Asks the platform each time; the status of the flow plays no part.
  bool IsAdsAllowed() const override { return _platform.CanRequestAds(); }
  Engine::Task<Velmora::ConsentStatus> TryShow(bool isUserUnderAgeOfConsent) override;
  void Reset() override { _platform.Reset(); }

 private:
  ConsentRequestParameters CreateRequest(bool isUserUnderAgeOfConsent) const;
  Engine::Task<> RunFlow(ConsentRequestParameters request);
  // Hands start a callback, which start must pass on to the platform: until it is called, the task
  // keeps waiting.
  Engine::Task<> Call(std::function<void(ConsentPlatform::Callback)> start);
  bool IsFlowRunning() const;
  void UpdateConsentStatus(Velmora::ConsentStatus status);

  ConsentPlatform& _platform;
  Engine::Loop& _loop;
  ConsentSettings _settings;
  ModuleLogger _logger;
  Velmora::ConsentStatus _status = Velmora::ConsentStatus::NotInitialized;
  // Declared last so that it is destroyed first, while the members its task uses still exist.
  Engine::TaskScope _flow;
};

// Limits the wait for the consent information. The player may take any time over the form.
class ConsentTimeoutDecorator : public IConsentService {
 public:
  ConsentTimeoutDecorator(ConsentPlatform& platform, Engine::Loop& loop, const ConsentSettings& settings)
      : _consentService(platform, loop, settings), _loop(loop), _timeoutSeconds(settings.timeoutSeconds) {}

  Velmora::ConsentStatus ConsentStatus() const override { return _consentService.ConsentStatus(); }
  Velmora::ConsentFormStatus ConsentFormStatus() override { return _consentService.ConsentFormStatus(); }
  bool IsAdsAllowed() const override { return _consentService.IsAdsAllowed(); }
  Engine::Task<Velmora::ConsentStatus> TryShow(bool isUserUnderAgeOfConsent) override;
  void Reset() override { _consentService.Reset(); }

 private:
  ConsentService _consentService;
  Engine::Loop& _loop;
  double _timeoutSeconds;
};

class ConsentServiceInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override;

  // Install copies these into the factory, so later changes don't reach the service.
  ConsentSettings settings;
};

}  // namespace Velmora
