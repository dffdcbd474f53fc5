/*
 * Connects Amazon bidding to the ad partners' common interface. Initialize only enrols the network
 * with the collector; LoadNetwork starts the Amazon SDK, and LoadAdsElement needs that SDK for its
 * request.
 */
#pragma once

#include "Modules/Ads/AdsSettings.h"
#include "Modules/Ads/Core/PartnerNetworks.h"

namespace Engine {
class Scene;
}

namespace Velmora {

class IAmazonSdk;

// Asks Amazon for one bid per format and run, and leaves the answer on the ad unit for the mediation.
class AmazonDependedNetwork : public IDependedNetwork {
 public:
  // Each request leaves its answer under one of these two keys, depending on whether Amazon
  // returned a bid or an error.
  static constexpr const char* AdLocalSuccessParameterKey = "amazon_ad_response";
  static constexpr const char* AdLocalErrorParameterKey = "amazon_ad_error";

  AmazonDependedNetwork(const AdsSettings& settings, DependedNetworkProvider& collector, IAmazonSdk& amazon,
                        IMediationSdk& mediation, Engine::Scene& scene)
      : _settings(settings.amazon),
        _collector(collector),
        _amazon(amazon),
        _mediation(mediation),
        _scene(scene) {}

  void Initialize() override { _collector.AddNetwork(*this); }
  void LoadNetwork() override;
  Engine::Task<> LoadAdsElement(AdElementType type, std::string unitId) override;

 private:
  std::pair<int, int> GetSize(const AmazonAdElementInfo& slot) const;

  // A reference into the AdsSettings given to the constructor, which therefore have to outlive
  // this object.
  const AmazonAdsSettings& _settings;
  DependedNetworkProvider& _collector;
  IAmazonSdk& _amazon;
  IMediationSdk& _mediation;
  Engine::Scene& _scene;
  // Set when a request is sent and not reset afterwards, so an error answer also uses up the
  // format's request.
  PerFormat<bool> _hasAsked;
};

}  // namespace Velmora
