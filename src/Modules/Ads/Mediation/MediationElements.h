#pragma once

#include <memory>

#include "Modules/Ads/Mediation/FullScreenElement.h"

// The three formats as the ad service sees them.
namespace Velmora {

struct MediationElementServices {
  const BaseAdElement::Services& loadCycle;
  const FullScreenElement::Services& elements;
};

// A full-screen format: the load cycle around the element of its floor strategy. Without one it is never
// ready.
class FullScreenAdapter : public BaseFullScreenElement, private IAdElementListener {
 public:
  FullScreenAdapter(const MediationElementServices& services, AdElementType type)
      : BaseFullScreenElement(services.loadCycle, type), _services(services.elements) {}

  void PreInit(FloorType floorType, const AdsFloorLogicConfig& config) override;
  void Init(IAdsInfoUpdateCallback& callback) override;

  bool IsReady() const override { return _element && _element->IsReady(); }
  const AdElementInfo* Info() const override { return _element ? _element->Info() : nullptr; }
  std::vector<std::string> GetUnitIds() const override;
  AnalyticsParams GetAdNeededAnalyticsParams(const std::string& placement) override;
  Engine::Task<bool> ShowAsync(AdsShowPayload payload) override;

 private:
  std::string BaseUnitId() const override;
  void InternalLoad() override;

  void AdElementRetryLoad() override { Load(); }
  void AdElementLoadFailed() override { OnLoadFailed(); }
  void AdElementLoadCompleted() override { OnLoadComplete(); }

  const FullScreenElement::Services& _services;
  std::unique_ptr<FullScreenElement> _element;
};

// One adaptive banner, straight from the SDK on both routes. Its load cycle never completes, because the SDK
// refreshes it: so its back-off grows over the whole run.
class NeftaBanner : public BaseBannerElement {
 public:
  explicit NeftaBanner(const MediationElementServices& services)
      : BaseBannerElement(services.loadCycle, AdElementType::Banner),
        _services(services.elements),
        _banner(_services.route.sdk.Banner()) {}

  void Init(IAdsInfoUpdateCallback& callback) override;

  bool IsReady() const override { return _isBannerReady; }
  const AdElementInfo* Info() const override { return _info ? &*_info : nullptr; }
  std::vector<std::string> GetUnitIds() const override;

  void Show() override;  // before the banner has loaded, it appears when it does
  void Hide() override;

 private:
  std::string BaseUnitId() const override;
  void InternalLoad() override;

  const FullScreenElement::Services& _services;
  IBannerAds& _banner;
  std::optional<AdElementInfo> _info;
  bool _isBannerReady = false;
  bool _isShowed = false;
  Engine::Connection _loaded, _loadFailed;
};

}  // namespace Velmora
