/*
 * Keeps the current theme in the device data and resets it at startup. Nothing is cached here:
 * each query reads the stored data or the config again, so it follows later changes to them.
 */
#pragma once

#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

using Device::AppearanceType;

// The game's visual theme. Every run starts with the redesigned one, whatever an older version has stored.
class AppearanceService : public Velmora::IBootstrapInitialize {
 public:
  AppearanceService(const IConfigsProvider& configs, DeviceDataProvider& deviceDataProvider)
      : _configs(configs), _deviceDataProvider(deviceDataProvider) {}

  Engine::Task<> Initialize() override {
    // Both fields must already have their starting values to skip the save. A stored Redesign with
    // hasChanged set still goes on, to clear the flag.
    if (CurrentAppearance() == AppearanceType::Redesign && !Data().hasChanged) co_return;
    Data().currentAppearance = AppearanceType::Redesign;
    Data().hasChanged = false;
    _deviceDataProvider.Save();
  }

  AppearanceType CurrentAppearance() const { return Data().currentAppearance; }
  bool IsChangeAppearanceEnabled() const { return _configs.GetConfig().data.configs.appearance.enabled; }

 private:
  Device::AppearanceData& Data() const { return _deviceDataProvider.DeviceData().appearanceData; }

  const IConfigsProvider& _configs;
  DeviceDataProvider& _deviceDataProvider;
};

}  // namespace Tilvane
