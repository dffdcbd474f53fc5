#pragma once

#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Economy/Ads/AdsDataRepository.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Modules/Ads/Core/AdsInitializingService.h"
#include "Modules/StartUp/StartUpPhases.h"
#include "Platform/RuntimePlatform.h"

namespace Tilvane {

// Before the login, which sends the last eCPM.
class AdsDataInitStep : public Velmora::IInitialSequenceStep {
 public:
  explicit AdsDataInitStep(AdsDataRepository& adsData) : _adsData(adsData) {}

  Engine::Task<> Initialize() override { co_return _adsData.Load(); }

 private:
  AdsDataRepository& _adsData;
};

// Starts the ad stack with the configuration of this moment. It doesn't wait for the SDK.
class AdsInitState : public Velmora::IInitialSequenceStep {
 public:
  struct Services {
    const Velmora::AdsInitializingService& initializer;
    IAdsServiceFacade& ads;
    const IConfigsProvider& configs;
    Velmora::IDependedNetwork& dependedNetwork;
    const Engine::All<Velmora::IRevenueTracker>& revenueTrackers;
    const Velmora::RuntimePlatform& platform;
  };

  explicit AdsInitState(const Services& services) : _services(services) {}

  Engine::Task<> Initialize() override;

 private:
  const Services _services;
};

}  // namespace Tilvane
