/*
 * Builds the ad facade in two layers over one wrapped ad service. The lower layer hands calls on
 * unchanged, and the upper one overrides those that need a rule, such as the progress test before
 * a banner. The rules and time stamps live in the upper layer, so the lower one has no state
 * besides its reference. Init has to come before the gates are asked, because they read the rules
 * that it loads.
 */
#pragma once

#include <limits>

#include "Features/Common/Config/Sections/Ads.h"
#include "Features/Economy/Ads/AdsServiceFacade.h"

namespace Engine {
class Loop;
}

namespace Velmora {
class IMediationSdk;
}

namespace Tilvane {

class AdsDataRepository;
class IConfigsProvider;
class INoAdsPersistentReadonly;
class ITriviaLevelProgress;
class UserDataProvider;

// Passes the calls of the ad service on. The facade and its decorator override those that they add to.
class ForwardingAdsFacade : public IAdsServiceFacade {
 public:
  bool BannerReady() const override { return _inner.BannerReady(); }
  bool RewardedReady() const override { return _inner.RewardedReady(); }
  bool InterReady() const override { return _inner.InterReady(); }
  Velmora::AdsStates RewardState() const override { return _inner.RewardState(); }
  Velmora::AdsStates InterState() const override { return _inner.InterState(); }
  Velmora::AdsStates BannerState() const override { return _inner.BannerState(); }

  using IAdsServiceFacade::Init;
  // Final, so that both forms of Init end in the plain one, whichever class overrides it.
  // Declaring this overload would hide the inherited one by name, hence the using line above.
  void Init(const Velmora::AdsFloorLogicConfig&) final {
    Init();
  }  // the start-up gives the floors to the ad service
  void SetCallback(Velmora::IAdsInfoUpdateCallback& callback) override { _inner.SetCallback(callback); }
  void SetAdvertisingSelectionConfig(const Velmora::AdsElementsCompareConfig& config) override {
    _inner.SetAdvertisingSelectionConfig(config);
  }
  bool RuntimeUpdateUnitIds(const Velmora::AdsUnitIdsConfig& unitIds) override {
    return _inner.RuntimeUpdateUnitIds(unitIds);
  }

  // Ungated at this level; the derived facade replaces it with a version that tests its rules
  // first.
  void ShowBanner() override { _inner.ShowBanner(); }
  void HideBanner() override { _inner.HideBanner(); }

 protected:
  // Protected, since this layer is only meant to be derived from. The service is not owned and
  // must outlive the facade.
  explicit ForwardingAdsFacade(Velmora::IAdsService& inner) : _inner(inner) {}

  Velmora::IAdsService& _inner;
};

// The game's rules for ads: who sees which, and how often. It keeps the configuration that it finds at Init.
class AdsServiceFacade : public ForwardingAdsFacade, public Velmora::IAdsInfoUpdateCallback {
 public:
  struct Services {
    Engine::Loop& loop;
    UserDataProvider& user;
    const IConfigsProvider& configs;
    INoAdsPersistentReadonly& noAds;
    ITriviaLevelProgress& trivia;
    AdsDataRepository& adsData;
    Velmora::IMediationSdk& sdk;
  };

  AdsServiceFacade(Velmora::IAdsService& adsService, const Services& services)
      : ForwardingAdsFacade(adsService), _services(services) {}

  using ForwardingAdsFacade::Init;
  // This declaration would hide the overload that takes the floors, so the using line above keeps
  // both callable on this type.
  void Init() override;
  void InitLastADShowTime() override;
  // Call it at each level start. A stamp left from an earlier level would let an interstitial
  // through too early in the next one.
  void UpdateLevelStartTime() override { _levelStartTime = Now(); }

  // If no rewarded video is loaded but an interstitial is, the answer is true with
  // _selectActiveAds on and false with it off.
  bool RewardedReady() const override { return _inner.RewardedReady() || (_selectActiveAds && InterReady()); }
  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override;
  // The caller tests the player's progress. An attempt that fails restarts the cool-down too.
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override;
  void ShowBanner() override;

  bool IsInLevelAdsAvailable(std::string_view placement) const override;
  bool IsInterstitialTimerBurnedOut(std::string_view placement) const override;
  // Covers in-level interstitials only: IsInLevelAdsAvailable asks it, while ShowInterstitialAsync
  // does not.
  bool IsInterstitialAdsActive() const override { return _rules.gameplayInterEnabled.defaultValue; }
  bool HasPlayerEnoughProgressForGameplayInterstitial() const override;
  bool HasPlayerEnoughProgressForAds() const override {
    // The minimum itself is not enough: with a minimum of 3, a progress of 3 gives false and 4
    // gives true.
    return Progress() > _rules.adMinimumLevel.defaultValue;
  }
  bool IsEnoughTimePassedSinceLevelStart() const override;

  void SetInterDisabledByCheats(bool isDisabled) override { _isDisabledByCheats.interstitial = isDisabled; }
  void SetRewardedDisabledByCheats(bool isDisabled) override { _isDisabledByCheats.rewarded = isDisabled; }
  void SetBannerDisabledByCheats(bool isDisabled) override { _isDisabledByCheats.banner = isDisabled; }

  void OnEcpmReceived(double ecpm, Velmora::AdElementType, const std::string&) override;

 private:
  // Makes the time since an unset stamp infinite, so the first interstitial is not held back by a
  // cool-down that never began.
  static constexpr double Never = -std::numeric_limits<double>::infinity();

  double Now() const;    // on the device's clock
  int Progress() const;  // in levels or in trivia, whichever is further

  const Services _services;
  // Filled by Init. The gates read this copy and not the provider, so the limits stay the same
  // between calls.
  Config::ApplovinData _rules;
  bool _selectActiveAds = false;
  double _lastADShowTime = Never;
  double _levelStartTime = Never;
  // One switch for each ad format, tested at the moment of showing and not in the readiness
  // queries.
  Velmora::PerFormat<bool> _isDisabledByCheats;
  Engine::Connection _noAdsChanged, _interstitialLoaded;
};

}  // namespace Tilvane
