#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Async/TaskScope.h"
#include "Modules/Ads/AdsService.h"
#include "Modules/Ads/Core/Backoff.h"
#include "Modules/Analytics/AnalyticsParams.h"

namespace Engine {
class Loop;
}

namespace Velmora {

class AdsStatesService;
class DependedNetworkProvider;

// What an element knows about the ad that it has loaded.
struct AdElementInfo {
  std::string network, placement, adFormat, adPlatform, adUnitID, currency, waterfallInfoName;
  double revenue = 0;
  std::string waterfallInfoTestName, adUnitName, creativeIdentifier;
  std::int64_t latencyMillis = 0;
  std::string requestId = {}, adFloor = {};  // of the floor that it was loaded with, if any
};

// One ad format, as the ad service sees it.
class IAdsElement {
 public:
  virtual ~IAdsElement() = default;

  virtual bool IsReady() const = 0;
  virtual AdElementType Type() const = 0;
  virtual const AdElementInfo* Info() const = 0;  // null before the first ad
  virtual std::vector<std::string> GetUnitIds() const = 0;

  virtual void Init(IAdsInfoUpdateCallback& callback) = 0;  // once the SDK has started
  virtual void Load() = 0;
};

// The load cycle of a format: the partner's bid, the load, and after each failure a longer wait.
class BaseAdElement : public IAdsElement {
 public:
  struct Services {
    Engine::Loop& loop;
    DependedNetworkProvider& dependedNetworks;
    AdsStatesService& states;
  };

  static constexpr double BidTimeLimit = 5;

  AdElementType Type() const final { return _type; }
  void Load() final;  // does nothing from the start of a cycle until OnLoadComplete

 protected:
  BaseAdElement(const Services& services, AdElementType type);

  virtual std::string BaseUnitId() const = 0;  // the unit that the partner bids for
  virtual void InternalLoad() = 0;

  void SetState(AdsStates state);
  void OnLoadComplete();
  void OnLoadFailed();

 private:
  Engine::Task<> BidAndLoad();
  Engine::Task<> Retry();

  const Services _services;
  const AdElementType _type;
  Backoff _retryProvider;
  bool _isLoadingStarted = false;
  Engine::TaskScope _work;
};

class BaseFullScreenElement : public BaseAdElement {
 public:
  using BaseAdElement::BaseAdElement;

  virtual void PreInit(FloorType floorType, const AdsFloorLogicConfig& config) = 0;

  // Each call takes the next event id.
  virtual AnalyticsParams GetAdNeededAnalyticsParams(const std::string& placement) = 0;

  // True when a video has earned its reward, or an interstitial was shown.
  virtual Engine::Task<bool> ShowAsync(AdsShowPayload payload) = 0;
};

class BaseBannerElement : public BaseAdElement {
 public:
  using BaseAdElement::BaseAdElement;

  virtual void Show() = 0;
  virtual void Hide() = 0;
};

}  // namespace Velmora
