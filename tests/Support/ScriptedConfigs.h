/*
 * Runs the real configuration syncer against a scripted segmentation service and network. The
 * syncer hands over a function that applies a document; the service calls it with the kept text at
 * the start and with the answer after each successful fetch. Fetches and checks are recorded, and
 * time passes only as the test advances the shared loop.
 */
#pragma once

#include <cmath>

#include "Features/Common/Config/ConfigsContentSyncer.h"
#include "Features/Common/Connection/RemoteConnectionService.h"
#include "Modules/NetworkQuality/HttpServiceProvider.h"
#include "Modules/RemoteSegmentation/RemoteSegmentation.h"
#include "Support/IdleServices.h"

namespace Tilvane {

// A backend that answers what the test has written down.
class ScriptedSegmentation : public Velmora::IRemoteSegmentationInitialization {
 public:
  explicit ScriptedSegmentation(Engine::Loop& loop)
      : _loop(loop),
        _requestBuilder({{{Velmora::Environment::Production, "https://server", ""}}, "game"}, loop) {}

  // Stores the function before using it, since ApplyConfig calls it when there is a kept document.
  Engine::Task<> Initialize(ApplyDocument apply) override {
    _apply = std::move(apply);
    ApplyConfig();
    co_return;
  }
  Engine::Task<bool> IsUpdateRequired(Velmora::RequestOptions) override {
    // Rounded to whole seconds, so a check at 59.98 is recorded as 60 and tests can compare exact
    // numbers.
    checks.push_back(std::lround(_loop.RealTime().Now()));
    co_return isChanged;
  }
  void BlockConfigUpdate(bool) override {}
  // With nothing kept this returns false and applies nothing.
  bool ApplyConfig() override { return !kept.empty() && _apply(kept); }
  void Clear() override { kept.clear(); }

  std::string kept, answer = "{}";
  double answerTime = 0;
  bool isBroken = false, isChanged = false;
  std::vector<std::string> requests;  // the bodies of the fetches
  std::vector<int> timeouts;
  std::vector<long> checks;

 private:
  // The request is recorded before the delay, but isBroken and answer are read after it, so a test
  // can still change them while the fetch is under way. A broken fetch throws before anything is
  // applied or ConfigUpdated is raised. The answer isn't stored in kept.
  Engine::Task<bool> QueueFetch(BuildFetch build) override {
    const Velmora::RequestParams request = build({_settings, _requestBuilder}).requestParams;
    requests.push_back(request.content);
    timeouts.push_back(request.timeout);
    co_await _loop.RealTime().Delay(answerTime);
    if (isBroken) throw std::runtime_error("no network");
    const bool isApplied = _apply(answer);
    ConfigUpdated(isApplied ? ConfigUpdateResult::Success : ConfigUpdateResult::Error);
    co_return isApplied;
  }

  Engine::Loop& _loop;
  Velmora::RemoteSegmentationSettings _settings;
  Velmora::AuthorizedRequestBuilder _requestBuilder;
  ApplyDocument _apply;
};

// The real owner of the configuration over a scripted backend and network.
struct ScriptedConfigs {
  struct Network : Velmora::IInternetReachabilityProvider, Velmora::INetworkQualityService {
    bool IsReachable() const override { return isReachable; }
    Velmora::ConnectionType GetConnectionType() const override { return Velmora::ConnectionType::WiFi; }
    Engine::Task<Velmora::ConnectionQuality> GetConnectionQuality() override { co_return quality; }

    bool isReachable = true;
    Velmora::ConnectionQuality quality = Velmora::ConnectionQuality::Ultra;
  };

  explicit ScriptedConfigs(const Engine::Catalog& catalog)
      : syncer(catalog, loop, backend, connection, timeouts) {}

  // Declared first because the backend refers to it; the syncer comes last, so it is destroyed
  // before everything it uses.
  Engine::Loop loop;
  ScriptedSegmentation backend{loop};
  Network network;
  NoBackendLogin login;
  RemoteConnectionService connection{login, network};
  Velmora::HttpServiceProvider timeouts{network};
  ConfigsContentSyncer syncer;
};

}  // namespace Tilvane
