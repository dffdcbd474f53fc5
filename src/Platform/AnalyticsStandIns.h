/*
 * Lets the program's analytics code run unchanged where no SDK exists: the start-up calls succeed
 * at once, and events end in the log. Only the AppsFlyer class has state of its own, an id that it
 * shares with the preferences. The objects keep references to the BuildKind, which must outlive
 * them.
 */
#pragma once

#include "Platform/AppsFlyerSdk.h"
#include "Platform/BuildInfo.h"
#include "Platform/FacebookSdk.h"
#include "Platform/FirebaseSdk.h"

namespace Engine {
class Preferences;
}

// What a desktop has in place of the analytics SDKs. They send nothing; in a developer build they log.
namespace Velmora {

class FirebaseStandIn : public FirebaseSdk {
 public:
  explicit FirebaseStandIn(const BuildKind& build) : _build(build) {}

  // Completes without waiting and reports success, so code that awaits the check goes on to log
  // its events.
  Engine::Task<DependencyStatus> CheckAndFixDependencies() override { co_return DependencyStatus::Available; }
  void SetLogLevel(LogLevel) override {}
  void LogEvent(const std::string& name, const std::vector<FirebaseParameter>& parameters) override;

 private:
  const BuildKind& _build;
};

class FacebookStandIn : public FacebookSdk {
 public:
  explicit FacebookStandIn(const BuildKind& build) : _build(build) {}

  Engine::Task<> Init() override { co_return; }
  // True even before Init, so callers need not wait for it.
  bool IsInitialized() const override { return true; }
  void ActivateApp() override;
  void LogAppEvent(const std::string& name, std::optional<float> valueToSum, const Params& params) override;

 private:
  const BuildKind& _build;
};

// Draws its installation id once and keeps it in the preferences.
class AppsFlyerStandIn : public AppsFlyerSdk {
 public:
  AppsFlyerStandIn(const BuildKind& build, Engine::Preferences& preferences)
      : _build(build), _preferences(preferences) {}

  void Initialize(const std::string& devKey, const std::string& appId,
                  IAppsFlyerConversionData& receiver) override;
  void Start() override;
  std::string AppsFlyerId() const override { return _id; }
  void SendEvent(const std::string& name, const Params& params) override;
  void LogAdRevenue(const AppsFlyerAdRevenue& revenue, const Params& params) override;

 private:
  const BuildKind& _build;
  Engine::Preferences& _preferences;
  // Empty until Initialize has run.
  std::string _id;
};

}  // namespace Velmora
