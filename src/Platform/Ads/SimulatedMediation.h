#pragma once

#include <functional>
#include <memory>

#include "Engine/Async/Task.h"
#include "Platform/Ads/AdScript.h"
#include "Platform/Ads/MediationSdk.h"

namespace Engine {
class Loop;
}

namespace Velmora {

// What the simulated SDK needs from the application, where a real one has the phone.
class ISimulatedAdsHost {
 public:
  virtual ~ISimulatedAdsHost() = default;

  virtual bool IsOnline() const = 0;

  // Ends when the player has closed the ad. Calls `onWatched` if it has run to its end before.
  virtual Engine::Task<> PlayVideo(AdElementType type, std::function<void()> onWatched) = 0;

  virtual void ShowBanner(BannerPosition position) = 0;
  virtual void HideBanner() = 0;
};

// Stands in for the mediation SDK. Its ads are placeholders, and it follows the AdScript.
class SimulatedMediation : public IMediationSdk {
 public:
  SimulatedMediation(Engine::Loop& loop, AdScript& script, ISimulatedAdsHost& host);
  ~SimulatedMediation() override;

  void SetUserId(const std::string& userId) override;
  void SetHasUserConsent(bool hasConsent) override;
  void SetExtraParameter(const std::string& key, const std::string& value) override;
  void Initialize(const std::vector<std::string>& unitIds) override;
  void SetUnitParameter(AdElementType type, const std::string& unitId, const std::string& key,
                        const std::string& value) override;
  void SetLocalUnitParameter(AdElementType type, const std::string& unitId, const std::string& key,
                             const std::any& value) override;
  std::string CountryCode() const override { return "ZZ"; }  // the code for an unknown country
  bool IsTablet() const override { return false; }
  IFullScreenAds& FullScreen(AdElementType type) override;
  IBannerAds& Banner() override;
  void ShowMediationDebugger() override;
  void SetCreativeDebuggerEnabled(bool isEnabled) override;

 private:
  struct Parts;
  std::unique_ptr<Parts> _parts;
};

// Stands in for the optimization layer. When optimized it tries the dynamic unit, then the fallback.
class SimulatedOptimizationLayer : public IOptimizationLayer {
 public:
  SimulatedOptimizationLayer(IMediationSdk& sdk, const AdScript& script);

  void EnableLogging(bool isEnabled) override { _script.Note("layer logging {0}", isEnabled); }
  void SetHasUserConsent(bool hasConsent) override { _script.Note("layer consent {0}", hasConsent); }
  void Initialize(const std::string& appId) override { _script.Note("layer initialize {0}", appId); }
  IOptimizationLogic& Logic(AdElementType type) override { return *_logics[type]; }

 private:
  const AdScript& _script;
  PerFormat<std::unique_ptr<IOptimizationLogic>> _logics;
};

}  // namespace Velmora
