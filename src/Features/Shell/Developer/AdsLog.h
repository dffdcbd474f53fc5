#pragma once

#include "Engine/Container/Container.h"
#include "Modules/Logging/LogManager.h"
#include "Platform/Ads/AdScript.h"

namespace Tilvane {

// Writes the calls to the simulated ad SDKs to the log, but not the player's id.
class AdsLog : public Engine::IInitializable {
 public:
  explicit AdsLog(Velmora::AdScript& script) : _script(script) {}

  void Initialize() override {
    _calls = _script.Called.Subscribe([](const std::string& call) {
      if (!call.starts_with("user ")) Velmora::LogManager::GetLogger().Information("[Ads] {0}", call);
    });
  }

 private:
  Velmora::AdScript& _script;
  Engine::Connection _calls;
};

}  // namespace Tilvane
