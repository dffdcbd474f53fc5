/*
 * Builds the ads module in a container and records what it sends out. The constructor scripts the
 * ad formats, the login and the floor answer, then registers the public members and this object
 * itself, which plays analytics, AppsFlyer, the ads host and consent. Launch starts the services
 * in a fixed order; after that, time moves only when the test calls Wait, WaitUntil or Show, since
 * everything runs on the loop of `_stage`. Texts that `script.Called` emits land in `_calls` with
 * their game time, where Calls and Gaps read them.
 */
#pragma once

#include <functional>
#include <gmock/gmock.h>

#include "Modules/Ads/AdsServiceInstaller.h"
#include "Modules/Ads/AdsSettings.h"
#include "Modules/Ads/Core/AdsInitializingService.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/Consent/Consent.h"
#include "Modules/Login/AppsFlyerIdProvider.h"
#include "Modules/Sessions/SessionService.h"
#include "Platform/Ads/SimulatedMediation.h"
#include "Support/ScriptedBackend.h"
#include "Support/Stage.h"
#include "Support/Started.h"

namespace Velmora {

// The ads module over the simulated SDKs and a scripted floor server, with the shipped settings and without
// the game. Change `settings`, `script` and the rest, then Launch.
class AdStack : IAnalyticsService, AppsFlyerSdk, IAppsFlyerIdProvider, ISimulatedAdsHost, IConsentService {
 public:
  explicit AdStack(RuntimePlatform platform = RuntimePlatform::IPhone)
      : settings(ParseAdsSettings(Engine::Catalog(ShippedAssets()).ReadText("AdsSettings"), platform)) {
    // Only these two formats get a scripted outcome and revenue; the others keep the defaults of
    // AdScript.
    for (auto* format : {&script.formats.interstitial, &script.formats.rewarded}) {
      format->show = AdScript::Show::Watched;
      format->revenue = 0.0125;
    }
    server.LogIn();
    AnswerFloor(R"({"adFloor":"2.5","requestId":"r1"})");

    ContainerBuilder builder;
    NeftaAdsServiceInstaller::Install(builder);
    ApplicationEventSystemInstaller().Install(builder);
    SessionTrackerInstaller().Install(builder);
    // The replacements follow the installers, whose registrations they are meant to override.
    builder.Replace<AdsSettings>(settings);
    builder.Replace<AdScript>(script);
    builder.Instance(_stage.loop);
    builder.Instance(_stage.scene);
    builder.Instance(preferences);
    builder.Instance(server.requestBuilder);
    builder.Instance<IAuthorizedHttpRequestService>(server.authorized);
    // The bases are private, so this object converts to its five interfaces only in here. Tests
    // reach them through the container.
    builder.Instance<IAnalyticsService>(*this);
    builder.Instance<AppsFlyerSdk>(*this);
    builder.Instance<IAppsFlyerIdProvider>(*this);
    builder.Instance<ISimulatedAdsHost>(*this);
    builder.Instance<IConsentService>(*this);
    _services = builder.Build();
  }

  // Sessions come first, then the revenue trackers, the network they depend on and last the ads
  // with their floors. The half second at the end lets the work that this has started run on the
  // loop.
  void Launch(const AdsFloorLogicConfig& floors) {
    Get<ISessionsTracker>().Initialize();
    for (IRevenueTracker* tracker : Get<Engine::All<IRevenueTracker>>()) tracker->ProcessTracker();
    Get<IDependedNetwork>().Initialize();
    Get<AdsInitializingService>().Init(floors);
    Wait(0.5);
  }
  void Launch(FloorType both = FloorType::NoFloor) { Launch({true, both, both, {}}); }

  template <class Service>
  Service& Get() {
    return _services->Get<Service>();
  }
  IAdsService& Ads() { return Get<IAdsService>(); }

  void Wait(double seconds) { _stage.loop.Advance(seconds); }

  // False when the time is up first.
  bool WaitUntil(const std::function<bool()>& condition, double seconds) {
    // The condition is looked at before the clock, so one that comes true in the last frame still
    // counts. Frames are 0.1 s long, which is also how late the answer can be.
    for (const double end = Now() + seconds; !condition(); _stage.loop.RunFrame(0.1)) {
      if (Now() > end) return false;
    }
    return true;
  }

  bool IsReady(AdElementType type) {
    return type == AdElementType::Rewarded ? Ads().RewardedReady() : Ads().InterReady();
  }

  // Fails the test unless the show answers at once when its ad is over.
  bool Show(AdElementType type) {
    const AdsShowPayload payload{"hint", "id7", "standard", 7};
    // Whatever isn't Rewarded is shown as an interstitial, just as IsReady treats it.
    const Started show(type == AdElementType::Rewarded ? Ads().ShowRewardedVideoAsync(payload)
                                                       : Ads().ShowInterstitialAsync(payload));
    // The show has ten frames to finish; a longer one fails the expectation below.
    for (int frame = 0; frame < 10 && !show.IsDone(); ++frame) Wait(Engine::Loop::FrameTime);
    EXPECT_TRUE(show.IsDone());
    // The result is read only when it exists, so an unfinished show gives false as well as one
    // that answered false.
    return show.IsDone() && *show;
  }

  void AnswerFloor(const std::string& data) {
    // The handler keeps its own copy of the text, since it runs long after this call. A second
    // call replaces the first answer.
    server.client.otherwise = [data](const RequestParams&) { return ScriptedHttpClient::Data(data); };
  }

  // The SDK calls and the events ("event MASK NAME PARAMS") that contain this text, since the last Forget.
  std::vector<std::string> Calls(std::string_view part = {}) const {
    std::vector<std::string> found;
    for (const Call& call : _calls) {
      if (call.text.contains(part)) found.push_back(call.text);
    }
    return found;
  }
  // The whole seconds between these calls.
  std::vector<int> Gaps(std::string_view part) const {
    std::vector<int> gaps;
    const Call* last = nullptr;
    for (const Call& call : _calls) {
      if (!call.text.contains(part)) continue;
      // The 0.01 makes up for rounding in the summed frame times: a gap of 29.9999 s becomes 30
      // and not 29. Three matching calls give two gaps; one or none gives an empty list.
      if (last) gaps.push_back(static_cast<int>(call.time - last->time + 0.01));
      last = &call;
    }
    return gaps;
  }
  void Forget() { _calls.clear(); }

 private:
  struct Call {
    std::string text;
    double time;
  };

  double Now() { return _stage.loop.GameTime().Now(); }

  // The using-declaration below keeps the SendEvent overloads of AppsFlyerSdk visible beside this
  // one.
  void SendEvent(const std::string& name, const AnalyticsParams& params, AnalyticsType mask) override {
    script.Note("event {0} {1} {2}", std::to_underlying(mask), name, params.ToString());
  }
  using AppsFlyerSdk::SendEvent;
  void LogAdRevenue(const AppsFlyerAdRevenue& paid, const Params& params) override {
    // Thrown before anything is recorded, so a failed call leaves no "appsflyer" text in Calls.
    if (appsFlyerThrows) throw std::runtime_error("AppsFlyer has failed.");
    std::string text = Engine::Fill("appsflyer {0} {1} {2} {3}", paid.monetizationNetwork,
                                    paid.mediationNetwork, paid.currency, paid.revenue);
    for (const auto& [key, value] : params) text += " " + key + "=" + value;
    script.Called(text);
  }
  std::string AppsFlyerId() const override { return "af1"; }

  bool IsOnline() const override { return true; }
  // Ends after five seconds of the loop's real time, whatever the format, and never runs the
  // function it is given.
  Engine::Task<> PlayVideo(AdElementType, std::function<void()>) override {
    co_await _stage.loop.RealTime().Delay(5);
  }
  void ShowBanner(BannerPosition) override { isBannerVisible = true; }
  void HideBanner() override { isBannerVisible = false; }

  // The types are written with Velmora:: because these methods hide the types of the same name
  // inside the class.
  Velmora::ConsentStatus ConsentStatus() const override { return {}; }
  Velmora::ConsentFormStatus ConsentFormStatus() override { return consentForm; }
  bool IsAdsAllowed() const override { return true; }
  Engine::Task<Velmora::ConsentStatus> TryShow(bool) override { co_return ConsentStatus(); }
  void Reset() override {}

  // Stays the first member: `server` is built from its loop, and members are initialized in the
  // order of declaration.
  Stage _stage{"<Object/>"};

 public:
  AdsSettings settings;
  AdScript script;
  Engine::Preferences preferences;
  ScriptedBackend server{_stage.loop};
  Velmora::ConsentFormStatus consentForm = Velmora::ConsentFormStatus::Obtained;
  bool appsFlyerThrows = false;
  bool isBannerVisible = false;

 private:
  std::vector<Call> _calls;
  // Comes after `script`, which it subscribes to, and after `_calls`, which it fills, so both
  // outlive the subscription.
  Engine::Connection _recording =
      script.Called.Subscribe([this](const std::string& text) { _calls.push_back({text, Now()}); });
  // The last member and so the first to be destroyed, while the script, the server and the loop
  // that it was given still exist.
  std::unique_ptr<Engine::Container> _services;
};

}  // namespace Velmora
