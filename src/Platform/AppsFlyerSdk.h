#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "Engine/Core/Signal.h"

namespace Velmora {

// Receives the SDK's JSON texts and error messages.
class IAppsFlyerConversionData {
 public:
  virtual ~IAppsFlyerConversionData() = default;

  virtual void onConversionDataSuccess(const std::string& data) = 0;
  virtual void onConversionDataFail(const std::string& error) = 0;
  virtual void onAppOpenAttribution(const std::string& data) = 0;
  virtual void onAppOpenAttributionFailure(const std::string& error) = 0;
};

struct AppsFlyerDeepLink {
  enum class Status { Found, NotFound, Error };

  Status status = Status::NotFound;
  bool isDeferred = false;
  std::map<std::string, std::string> params;
};

struct AppsFlyerAdRevenue {
  std::string monetizationNetwork;
  std::string mediationNetwork;
  std::string currency;
  double revenue = 0;
};

// The attribution SDK. This base class does nothing; a phone build overrides it.
class AppsFlyerSdk {
 public:
  using Params = std::vector<std::pair<std::string, std::string>>;  // in the order of sending

  virtual ~AppsFlyerSdk() = default;

  virtual void Initialize(const std::string& devKey, const std::string& appId,
                          IAppsFlyerConversionData& receiver) {}
  virtual void Start() {}

  // Identifies this installation; empty before Initialize.
  virtual std::string AppsFlyerId() const { return {}; }

  virtual void SendEvent(const std::string& name, const Params& params) {}
  virtual void LogAdRevenue(const AppsFlyerAdRevenue& revenue, const Params& params) {}

  Engine::Signal<const AppsFlyerDeepLink&> DeepLinkReceived;
};

}  // namespace Velmora
