/*
 * Plays the ads of the mediation SDK and of the optimization layer by script. A call is noted in
 * the AdScript and starts a task; the task waits, takes its outcome from the script and raises the
 * event, so that no event comes from inside the call that causes it. Both full-screen formats and
 * the banner work on one Simulation, whose isShowing lets one full-screen ad run at a time.
 * OptimizationLogic sits on top of a full-screen format, redirects unit ids and passes the events
 * on once its Initialize has subscribed to them.
 */
#include "Platform/Ads/SimulatedMediation.h"

#include <map>
#include <optional>
#include <variant>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Console.h"
#include "Engine/Loop/Loop.h"

namespace Velmora {

namespace {

using Engine::Task;

constexpr double Latency = 0.05;  // of every answer, in real seconds
constexpr PerFormat<const char*> FormatNames{"BANNER", "INTER", "REWARDED"};

// What all formats share.
struct Simulation {
  auto Delay() { return loop.RealTime().Delay(Latency); }

  // An ad, an error, or nothing if the load is never answered.
  std::variant<std::monostate, AdInfo, AdErrorInfo> Auction(AdElementType type, const std::string& unitId) {
    // Offline loads return before the queue is touched, so a queued outcome waits for the first
    // load answered online.
    if (script.needsNetwork && !host.IsOnline())
      return AdErrorInfo{.code = AdErrorCode::NoNetwork, .message = "No network"};
    AdScript::Format& format = script.formats[type];
    // Queued outcomes go first, one per load, then the standing one applies. With nextLoads
    // {NoFill, Error} and load Fill, the answers are NoFill, Error, Fill, Fill. The outcome is
    // copied because the pop destroys the front element.
    const AdScript::Load outcome = format.nextLoads.empty() ? format.load : format.nextLoads.front();
    if (!format.nextLoads.empty()) format.nextLoads.pop_front();
    switch (outcome) {
      case AdScript::Load::NoFill: return AdErrorInfo{.code = AdErrorCode::NoFill, .message = "No fill"};
      case AdScript::Load::Error:
        return AdErrorInfo{.code = AdErrorCode::NetworkError, .message = "Network error"};
      // Gives the monostate, which matches neither get_if in AnswerLoad, so the load ends without
      // an event.
      case AdScript::Load::Silent: return {};
      case AdScript::Load::Fill: break;
    }
    // The placement stays empty until Show fills it in. The latency comes to 0.05 * 1000 = 50 ms.
    return AdInfo{.adUnitIdentifier = unitId,
                  .adFormat = FormatNames[type],
                  .networkName = format.network,
                  .creativeIdentifier = "placeholder",
                  .revenue = format.revenue,
                  .revenuePrecision = "exact",
                  .latencyMillis = static_cast<std::int64_t>(Latency * 1000)};
  }

  Engine::Loop& loop;
  AdScript& script;
  ISimulatedAdsHost& host;
  bool isShowing = false;  // a full-screen ad of either format
};

class FullScreenAds : public IFullScreenAds {
 public:
  FullScreenAds(Simulation& simulation, AdElementType type) : _simulation(simulation), _type(type) {}

  void Load(const std::string& unitId) override {
    _simulation.script.Note("load {0} {1}", FormatNames[_type], unitId);
    _work.Start(AnswerLoad(unitId));
  }

  bool IsReady(const std::string& unitId) const override { return _ads.contains(unitId); }

  // Extracting the ad spends it whatever happens next. If unit A is on screen and B is loaded,
  // Show(B) fails with FullscreenAdAlreadyShowing, and IsReady(B) is false until B is loaded
  // again. A missing ad is reported ahead of a busy screen, and both ahead of the scripted
  // failure. Without a loaded ad, the event still carries the unit id and the placement.
  void Show(const std::string& unitId, const std::string& placement, const std::string& customData) override {
    _simulation.script.Note("show {0} {1} {2} {3}", FormatNames[_type], unitId, placement, customData);
    const auto loaded = _ads.extract(unitId);
    AdInfo ad = loaded ? loaded.mapped() : AdInfo{.adUnitIdentifier = unitId};
    ad.placement = placement;
    const AdScript::Show outcome = _simulation.script.formats[_type].show;
    if (!loaded) return _work.Start(FailToDisplay(ad, AdErrorCode::FullscreenAdNotReady));
    if (_simulation.isShowing) return _work.Start(FailToDisplay(ad, AdErrorCode::FullscreenAdAlreadyShowing));
    if (outcome == AdScript::Show::DisplayFailure)
      return _work.Start(FailToDisplay(ad, AdErrorCode::AdDisplayFailed));
    _work.Start(Display(ad, outcome));
  }

 private:
  // Takes the id by value, since the task outlives the caller's argument. The script is read after
  // the delay, so a change made during those 0.05 seconds still counts.
  Task<> AnswerLoad(std::string unitId) {
    co_await _simulation.Delay();
    const auto answer = _simulation.Auction(_type, unitId);
    if (const auto* error = std::get_if<AdErrorInfo>(&answer)) LoadFailed(unitId, *error);
    if (const auto* ad = std::get_if<AdInfo>(&answer)) {
      // Stored before the event, so that a Loaded handler finds IsReady true and can call Show at
      // once. The event passes the local answer, which stays valid when that Show removes the map
      // entry.
      _ads[unitId] = *ad;
      Loaded(unitId, *ad);
    }
  }

  Task<> FailToDisplay(AdInfo ad, AdErrorCode code) {
    co_await _simulation.Delay();
    DisplayFailed(ad.adUnitIdentifier, {.code = code, .message = "The ad could not be displayed"}, ad);
  }

  Task<> Display(AdInfo ad, AdScript::Show outcome) {
    const std::string unitId = ad.adUnitIdentifier;
    // Captures this task's locals by reference, which is valid because the task stays suspended in
    // PlayVideo while the host may call it. An interstitial that runs to its end gives no reward.
    const auto reward = [&] {
      if (_type == AdElementType::Rewarded) RewardReceived(unitId, ad);
    };
    // Set ahead of the frame's wait and not together with Displayed, so that the flag also covers
    // the time between the two.
    _simulation.isShowing = true;
    co_await _simulation.loop.NextFrame();
    Displayed(unitId, ad);
    RevenuePaid(unitId, ad);
    try {
      if (outcome == AdScript::Show::OnScreen) {
        co_await _simulation.host.PlayVideo(_type, reward);
      } else {
        co_await _simulation.Delay();
        if (outcome == AdScript::Show::Watched) reward();
      }
    } catch (...) {
      Engine::Console::WriteException("The test video has failed", std::current_exception());
    }
    // Cleared before the event, so that a Hidden handler can show the next ad straight away.
    _simulation.isShowing = false;
    Hidden(unitId, ad);
  }

  Simulation& _simulation;
  const AdElementType _type;
  std::map<std::string, AdInfo> _ads;  // by unit id
  Engine::TaskScope _work;
};

// Keeps a single banner, so the unit ids given to Show and Hide are only noted. A failed load
// leaves the earlier ad in place.
class BannerAds : public IBannerAds {
 public:
  explicit BannerAds(Simulation& simulation) : _simulation(simulation) {}

  void Create(const std::string& unitId, BannerPosition position) override {
    _simulation.script.Note("create BANNER {0} {1}", unitId,
                            position == BannerPosition::Top ? "top" : "bottom");
    _position = position;
    _work.Start(AnswerLoad(unitId));
  }

  // Does nothing before the banner has loaded.
  void Show(const std::string& unitId) override {
    _simulation.script.Note("show BANNER {0}", unitId);
    if (!_ad) return;
    _simulation.host.ShowBanner(_position);
    // Pays once per loaded ad: show, hide and show again raise one RevenuePaid. The next
    // successful load resets the flag.
    if (!std::exchange(_isPaid, true)) _work.Start(Pay(*_ad));
  }

  void Hide(const std::string& unitId) override {
    _simulation.script.Note("hide BANNER {0}", unitId);
    _simulation.host.HideBanner();
  }

 private:
  Task<> AnswerLoad(std::string unitId) {
    co_await _simulation.Delay();
    const auto answer = _simulation.Auction(AdElementType::Banner, unitId);
    if (const auto* error = std::get_if<AdErrorInfo>(&answer)) LoadFailed(unitId, *error);
    if (const auto* ad = std::get_if<AdInfo>(&answer)) {
      _ad = *ad;
      _isPaid = false;
      Loaded(unitId, *ad);
    }
  }

  Task<> Pay(AdInfo ad) {
    co_await _simulation.Delay();
    RevenuePaid(ad.adUnitIdentifier, ad);
  }

  Simulation& _simulation;
  BannerPosition _position = BannerPosition::Bottom;
  std::optional<AdInfo> _ad;
  bool _isPaid = false;
  Engine::TaskScope _work;
};

class OptimizationLogic : public IOptimizationLogic {
 public:
  OptimizationLogic(IMediationSdk& sdk, const AdScript& script, AdElementType type)
      : _ads(sdk.FullScreen(type)), _script(script), _type(type) {}

  void Initialize(bool isOptimized, const std::string& dynamicUnitId,
                  const std::string& fallbackUnitId) override {
    _script.Note("layer initialize {0} {1} '{2}' '{3}'", FormatNames[_type], isOptimized, dynamicUnitId,
                 fallbackUnitId);
    _isOptimized = isOptimized;
    _dynamic = dynamicUnitId;
    _fallback = fallbackUnitId;
    // Dropped first, so that a second Initialize does not relay each event twice.
    _relays.clear();
    for (const auto event :
         {&IFullScreenAds::Loaded, &IFullScreenAds::Displayed, &IFullScreenAds::RewardReceived,
          &IFullScreenAds::Hidden, &IFullScreenAds::RevenuePaid}) {
      // The signal itself serves as the handler. std::cref passes it by reference, so the
      // subscribers of this object are reached and not those of a copy.
      _relays.push_back((_ads.*event).Subscribe(std::cref(this->*event)));
    }
    _relays.push_back(_ads.DisplayFailed.Subscribe(std::cref(DisplayFailed)));
    _relays.push_back(_ads.LoadFailed.Subscribe([this](const std::string& unitId, const AdErrorInfo& error) {
      // When optimized, a failure of the dynamic unit is kept back and turned into a load of the
      // fallback. With units D and F, D's NoFill starts F, and only F's failure is reported, about
      // 0.1 seconds after the first Load. Otherwise failures pass straight through.
      _isOptimized&& unitId != _fallback ? _ads.Load(_fallback) : LoadFailed(unitId, error);
    }));
  }

  // When optimized, the caller's id is ignored, so the events may name a unit other than the one
  // asked for.
  void Load(const std::string& unitId) override { _ads.Load(_isOptimized ? _dynamic : unitId); }
  bool IsReady(const std::string& unitId) const override { return _ads.IsReady(UnitFor(unitId)); }
  void Show(const std::string& unitId, const std::string& placement, const std::string& customData) override {
    _ads.Show(UnitFor(unitId), placement, customData);
  }

 private:
  // Prefers the dynamic unit if it is ready. If neither is, this gives the fallback, so Show then
  // fails with FullscreenAdNotReady for that unit.
  std::string UnitFor(const std::string& unitId) const {
    if (!_isOptimized) return unitId;
    return _ads.IsReady(_dynamic) ? _dynamic : _fallback;
  }

  IFullScreenAds& _ads;
  const AdScript& _script;
  const AdElementType _type;
  bool _isOptimized = false;
  std::string _dynamic, _fallback;
  std::vector<Engine::Connection> _relays;
};

// Holds references across the wait, so the simulation and the signal must outlive the task.
Task<> RaiseLater(Simulation& simulation, const Engine::Signal<>& event) {
  co_await simulation.Delay();
  event();
}

}  // namespace

// The order matters: the formats keep references to the simulation, so it comes first. The task
// scope comes last and is therefore destroyed first, before what its task refers to.
struct SimulatedMediation::Parts {
  Simulation simulation;
  FullScreenAds interstitial{simulation, AdElementType::Interstitial};
  FullScreenAds rewarded{simulation, AdElementType::Rewarded};
  BannerAds banner{simulation};
  Engine::TaskScope starting{};
};

SimulatedMediation::SimulatedMediation(Engine::Loop& loop, AdScript& script, ISimulatedAdsHost& host)
    : _parts(new Parts{{loop, script, host}}) {}

// Defined here because unique_ptr needs the complete Parts to delete it, and the header only
// declares that type.
SimulatedMediation::~SimulatedMediation() = default;

void SimulatedMediation::ShowMediationDebugger() { _parts->simulation.script.Note("mediation debugger"); }

void SimulatedMediation::SetCreativeDebuggerEnabled(bool isEnabled) {
  _parts->simulation.script.Note("creative debugger {0}", isEnabled);
}

void SimulatedMediation::SetUserId(const std::string& userId) {
  _parts->simulation.script.Note("user '{0}'", userId);
}

void SimulatedMediation::SetHasUserConsent(bool hasConsent) {
  _parts->simulation.script.Note("consent {0}", hasConsent);
}

void SimulatedMediation::SetExtraParameter(const std::string& key, const std::string& value) {
  _parts->simulation.script.Note("set {0}={1}", key, value);
}

// Records the units in one text: a and b give "initialize a b". Initialized follows after the
// delay, so a handler subscribed right after this call still hears it.
void SimulatedMediation::Initialize(const std::vector<std::string>& unitIds) {
  std::string call = "initialize";
  for (const std::string& unitId : unitIds) call += " " + unitId;
  _parts->simulation.script.Called(call);
  _parts->starting.Start(RaiseLater(_parts->simulation, Initialized));
}

void SimulatedMediation::SetUnitParameter(AdElementType type, const std::string& unitId,
                                          const std::string& key, const std::string& value) {
  _parts->simulation.script.Note("set {0} {1} {2}={3}", FormatNames[type], unitId, key, value);
}

// The value is left out of the note, as a std::any has no general text form.
void SimulatedMediation::SetLocalUnitParameter(AdElementType type, const std::string& unitId,
                                               const std::string& key, const std::any&) {
  _parts->simulation.script.Note("set {0} {1} {2}", FormatNames[type], unitId, key);
}

IFullScreenAds& SimulatedMediation::FullScreen(AdElementType type) {
  // Any type but Rewarded gets the interstitial.
  return type == AdElementType::Rewarded ? _parts->rewarded : _parts->interstitial;
}

IBannerAds& SimulatedMediation::Banner() { return _parts->banner; }

SimulatedOptimizationLayer::SimulatedOptimizationLayer(IMediationSdk& sdk, const AdScript& script)
    : _script(script) {
  // Only the full-screen formats get a logic. The banner's entry stays null, so Logic must not be
  // asked for it. Each logic keeps references to the SDK and the script, which must both outlive
  // this layer.
  for (const auto type : {AdElementType::Interstitial, AdElementType::Rewarded}) {
    _logics[type] = std::make_unique<OptimizationLogic>(sdk, script, type);
  }
}

}  // namespace Velmora
