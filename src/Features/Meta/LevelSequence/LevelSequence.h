#pragma once

#include "Features/Common/Appearance/AppearanceService.h"
#include "Features/Common/Content/ContentCache.h"
#include "Features/Common/LevelsChange/LevelsChangeService.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

// Keeps the choice of the larger board in the device data. While the choice is not available everything
// answers false, and the stored value waits until it is again.
class LevelsChangeService : public ILevelsChangeService {
 public:
  struct Gate {
    const IConfigsProvider& configs;
    const ILocalizationService& localization;
    const AppearanceService& appearance;
  };

  LevelsChangeService(Gate& gate, DeviceDataProvider& device, ContentCache& cache)
      : _gate(gate), _device(device), _cache(cache) {}

  bool IsAvailable() const override;
  bool IsButtonAvailable(int levelNum) const override { return IsAvailable() && levelNum > 1; }
  bool ChangeLevels(bool isAlternative) override;
  bool IsAlternative() const override;

 private:
  Gate& _gate;
  DeviceDataProvider& _device;
  ContentCache& _cache;
};

// The choice is no news to a new player, so the menu never announces it to one.
class LevelChangeStep : public Velmora::IBootstrapInitialize {
 public:
  LevelChangeStep(UserDataProvider& user, DeviceDataProvider& device) : _user(user), _device(device) {}

  Engine::Task<> Initialize() override;

 private:
  UserDataProvider& _user;
  DeviceDataProvider& _device;
};

}  // namespace Tilvane
