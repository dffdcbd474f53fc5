/*
 * Declares the two partners that are told about ad revenue. ProcessTracker enrols a tracker with
 * the collector, and Initialize starts its SDK, which has to happen before the first Track.
 */
#pragma once

#include "Modules/Ads/AdsSettings.h"
#include "Modules/Ads/Core/PartnerNetworks.h"

// A report without the ad's description is skipped by both trackers.
namespace Velmora {

class IAppsFlyerIdProvider;
class IMintegralSdk;
class IPangleSdk;

// Reports revenue under the player's AppsFlyer id, so that Mintegral can match it to that player.
class MintegralTracker : public IRevenueTracker {
 public:
  MintegralTracker(const AdsSettings& settings, RevenueTrackerProvider& collector, IMintegralSdk& mintegral,
                   const IAppsFlyerIdProvider& appsFlyer)
      : _settings(settings.mintegral), _collector(collector), _mintegral(mintegral), _appsFlyer(appsFlyer) {}

  void Initialize() override;
  void ProcessTracker() override { _collector.AddRevenueTracker(*this); }
  void Track(const TrackerParams& revenueInfo) override;

 private:
  const MintegralSettings& _settings;
  RevenueTrackerProvider& _collector;
  IMintegralSdk& _mintegral;
  const IAppsFlyerIdProvider& _appsFlyer;
  // Empty until Initialize reads it. Track reuses this copy, so an id that changes later is not
  // picked up.
  std::string _platformUid;
};

// Sends the ad as JSON, together with the country code that the mediation SDK gives at the time of
// the report.
class AndroidPangleTracker : public IRevenueTracker {
 public:
  AndroidPangleTracker(const AdsSettings& settings, RevenueTrackerProvider& collector, IPangleSdk& pangle,
                       const IMediationSdk& mediation)
      : _settings(settings.pangle), _collector(collector), _pangle(pangle), _mediation(mediation) {}

  void Initialize() override;
  void ProcessTracker() override { _collector.AddRevenueTracker(*this); }
  void Track(const TrackerParams& revenueInfo) override;

 private:
  const PangleSettings& _settings;
  RevenueTrackerProvider& _collector;
  IPangleSdk& _pangle;
  const IMediationSdk& _mediation;
};

}  // namespace Velmora
