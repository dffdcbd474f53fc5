#pragma once

#include <optional>

#include "Modules/Ads/Core/AdElement.h"
#include "Modules/Ads/Mediation/AdElementsAnalytics.h"
#include "Modules/Ads/Mediation/AdRoute.h"

namespace Velmora {

class AdUnitNameBuilder;
class ApplovinFloorService;
class DynamicFloorApiService;
class ISessionsTracker;
class NeftaUnitIdsProvider;

// How an element drives the load cycle of its format.
class IAdElementListener {
 public:
  virtual ~IAdElementListener() = default;

  virtual void AdElementRetryLoad() = 0;   // starts a new cycle
  virtual void AdElementLoadFailed() = 0;  // backs off, then loads again
  virtual void AdElementLoadCompleted() = 0;
};

// The base of the floor strategies: an interstitial or a rewarded video from its load to the end of its show.
// A strategy says which unit is loaded, and what follows a failure.
class FullScreenElement {
 public:
  struct Services {
    Engine::Loop& loop;
    Engine::Preferences& preferences;
    const AdsSettings& settings;
    const AdRoute& route;
    const AdElementsAnalytics& analytics;
    const NeftaUnitIdsProvider& unitIds;
    const ApplovinFloorService& floors;
    AdsStatesService& states;
    AdUnitNameBuilder& names;
    DynamicFloorApiService& floorServer;
    const ISessionsTracker& sessions;
  };

  struct Setup {
    const Services& services;
    IAdElementListener& listener;
    AdElementType type;
    const AdsFloorLogicConfig& config;  // valid during the constructor only
  };

  explicit FullScreenElement(const Setup& setup);
  virtual ~FullScreenElement() = default;

  virtual std::vector<std::string> GetUnitIds() const = 0;
  void Init(IAdsInfoUpdateCallback& callback);
  virtual void Load() { LoadUnit(UnitId()); }

  bool IsReady() const;
  const AdElementInfo* Info() const { return _info ? &*_info : nullptr; }

  // A video ends at its reward, while it may still be on screen. Everything else ends when it is hidden or
  // fails.
  Engine::Task<bool> ShowAsync(AdsShowPayload payload);

 protected:
  virtual std::string UnitId() const = 0;  // to show; while it is empty the element is not ready

  // Whether the SDK's word is enough for readiness. Otherwise an ad must have loaded since the last show.
  virtual bool IsIgnoreLoadingBlockFlow() const { return false; }

  virtual void InternalInit() { InitializeLayer(false, {}, {}); }
  virtual void OnAdLoadedEvent(const std::string& unitId, const AdInfo& ad);
  virtual void OnAdLoadFailedEvent(const std::string& unitId, const AdErrorInfo& error);
  virtual void OnAdDisplayedEvent() {}
  virtual bool ReportsDisplayFailure(const AdErrorInfo& error) const { return true; }
  // What must be done between a closed ad and the next load. The show doesn't wait for it.
  virtual Engine::Task<> PrepareNextLoad(std::string unitId, AdInfo closedAd) { co_return; }

  void InitializeLayer(bool isOptimized, const std::string& dynamicUnitId, const std::string& fallbackUnitId);
  void LoadUnit(const std::string& unitId);
  void SetState(AdsStates state);

  const Services& _services;
  IAdElementListener& _listener;
  const AdElementType _type;
  std::optional<AdElementInfo> _info;

 private:
  void OnAdDisplayFailedEvent(const std::string& unitId, const AdErrorInfo& error, const AdInfo& ad);
  Engine::Task<> LoadNext(std::string unitId, AdInfo closedAd);

  IFullScreenAds& _ads;
  IAdsInfoUpdateCallback* _callback = nullptr;
  bool _loadingFlowFinish = false;
  bool _isShowComplete = false;
  bool _isShowSuccess = false;
  std::vector<Engine::Connection> _subscriptions;
  Engine::TaskScope _reloading;
};

}  // namespace Velmora
