#pragma once

#include "Engine/Assets/Preferences.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

// Reads the "ads_removed" preference. The gates don't use it: they ask the no-ads period.
class AdsEventProviderBootstrap : public Velmora::IBootstrapInitialize {
 public:
  explicit AdsEventProviderBootstrap(const Engine::Preferences& preferences) : _preferences(preferences) {}

  Engine::Task<> Initialize() override {
    _isAdsRemoved = _preferences.Get<int>("ads_removed") != 0;
    co_return;
  }

  bool IsAdsRemoved() const { return _isAdsRemoved; }

 private:
  const Engine::Preferences& _preferences;
  bool _isAdsRemoved = false;
};

}  // namespace Tilvane
