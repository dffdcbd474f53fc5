#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/Signal.h"
#include "Platform/Ads/AdElementType.h"

// The mediation SDK (AppLovin MAX) and the optimization layer in front of it (Nefta). Both raise their events
// on the main thread, and never inside the call that causes them.
namespace Velmora {

struct WaterfallInfo {
  std::string name;
  std::string testName;

  std::string ToString() const;
};

struct AdInfo {
  std::string adUnitIdentifier;
  std::string adFormat;  // "BANNER", "INTER" or "REWARDED"
  std::string networkName;
  std::string networkPlacement;
  std::string placement;
  std::string creativeIdentifier;
  double revenue = 0;  // US dollars
  std::string revenuePrecision;
  WaterfallInfo waterfall;
  std::int64_t latencyMillis = 0;
  std::string dspName;
};

enum class AdErrorCode {
  Unspecified = -1,
  NoFill = 204,
  AdLoadFailed = -5001,
  AdDisplayFailed = -4205,
  NetworkError = -1000,
  NetworkTimeout = -1001,
  NoNetwork = -1009,
  FullscreenAdAlreadyShowing = -23,
  FullscreenAdNotReady = -24,
  FullscreenAdAlreadyLoading = -26,
  FullscreenAdLoadWhileShowing = -27,
  DontKeepActivitiesEnabled = -5602,
  InvalidAdUnitId = -5603
};

// The code's name, or its number if it has none.
std::string ToString(AdErrorCode code);

struct AdErrorInfo {
  AdErrorCode code = AdErrorCode::Unspecified;
  std::string message;
  int mediatedNetworkErrorCode = 0;
  std::string mediatedNetworkErrorMessage;
  std::string adLoadFailureInfo;
  WaterfallInfo waterfall;
  std::int64_t latencyMillis = 0;
};

// Every event begins with the unit id.
using AdEvent = Engine::Signal<const std::string&, const AdInfo&>;
using AdErrorEvent = Engine::Signal<const std::string&, const AdErrorInfo&>;

// Loads and shows the ads of one full-screen format.
class IFullScreenAds {
 public:
  virtual ~IFullScreenAds() = default;

  virtual void Load(const std::string& unitId) = 0;
  virtual bool IsReady(const std::string& unitId) const = 0;
  virtual void Show(const std::string& unitId, const std::string& placement,
                    const std::string& customData) = 0;

  AdEvent Loaded, Displayed, RewardReceived, Hidden, RevenuePaid;
  AdErrorEvent LoadFailed;
  Engine::Signal<const std::string&, const AdErrorInfo&, const AdInfo&> DisplayFailed;
};

enum class BannerPosition { Top, Bottom };  // both centered

class IBannerAds {
 public:
  virtual ~IBannerAds() = default;

  virtual void Create(const std::string& unitId, BannerPosition position) = 0;  // also loads it
  virtual void Show(const std::string& unitId) = 0;
  virtual void Hide(const std::string& unitId) = 0;

  AdEvent Loaded, RevenuePaid;
  AdErrorEvent LoadFailed;
};

class IMediationSdk {
 public:
  virtual ~IMediationSdk() = default;

  virtual void SetUserId(const std::string& userId) = 0;
  virtual void SetHasUserConsent(bool hasConsent) = 0;
  virtual void SetExtraParameter(const std::string& key, const std::string& value) = 0;
  virtual void Initialize(const std::vector<std::string>& unitIds) = 0;

  virtual void SetUnitParameter(AdElementType type, const std::string& unitId, const std::string& key,
                                const std::string& value) = 0;
  // For an object of another SDK, which stays on the device.
  virtual void SetLocalUnitParameter(AdElementType type, const std::string& unitId, const std::string& key,
                                     const std::any& value) = 0;

  virtual std::string CountryCode() const = 0;
  virtual bool IsTablet() const = 0;

  virtual IFullScreenAds& FullScreen(AdElementType type) = 0;
  virtual IBannerAds& Banner() = 0;

  virtual void ShowMediationDebugger() = 0;
  virtual void SetCreativeDebuggerEnabled(bool isEnabled) = 0;

  Engine::Signal<> Initialized;
  AdEvent MrecRevenuePaid;
};

// One full-screen format as seen through the optimization layer. It raises no event before Initialize.
class IOptimizationLogic : public IFullScreenAds {
 public:
  // When optimized, the layer chooses between the two units itself. Otherwise it passes every call on.
  virtual void Initialize(bool isOptimized, const std::string& dynamicUnitId,
                          const std::string& fallbackUnitId) = 0;
};

class IOptimizationLayer {
 public:
  virtual ~IOptimizationLayer() = default;

  virtual void EnableLogging(bool isEnabled) = 0;
  virtual void SetHasUserConsent(bool hasConsent) = 0;
  virtual void Initialize(const std::string& appId) = 0;
  virtual IOptimizationLogic& Logic(AdElementType type) = 0;
};

}  // namespace Velmora
