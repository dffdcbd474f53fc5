#pragma once

#include <string>

#include "Engine/Core/Signal.h"
#include "Features/Common/Config/Sections/League.h"
#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Velmora {
class IFactory;
}

namespace Tilvane {

class DeviceDataProvider;
class ILeagueSettings;
class LeaguePersistent;

// The weekly league as the rest of the game sees it.
class LeagueService : public IFeature, public Velmora::IBootstrapInitialize {
 public:
  LeagueService(LeaguePersistent& persistent, const ILeagueSettings& settings,
                FeatureStatusProvider& features, DeviceDataProvider& device, Velmora::IFactory& factory)
      : _persistent(persistent),
        _settings(settings),
        _features(features),
        _device(device),
        _factory(factory) {}

  Engine::Task<> Initialize() override;
  FeatureType Type() const override { return FeatureType::League; }
  FeatureStatus Status() const override;
  void UpdateFeatureStatus() override;

  bool IsActive() const { return IsUsable(Status()); }
  bool IsUpdateAvailable() const { return Status() == FeatureStatus::UpdateAvailable; }
  bool IsResultPositiveToShowOnMainScreen() const;  // a promotion waits to be seen
  Config::LeagueId CurrentLeagueId() const;
  std::string CurrentLeagueName() const;
  int StarsAmount() const;

  // Wins count from the first level that is entered while the league is active.
  void UpdateIsActiveForWin();
  bool IsActiveForWin() const;
  void IncreaseWinCounter();
  void IncreaseRewardedLevelCounter();

  // One visit, or the "no connection" popup. It ends when the player is back; a failure is logged and ends it
  // too. During a visit it returns at once.
  Engine::Task<> ShowLeagueScreen(std::string placement);
  Engine::Signal<> LeagueScreenClosed;  // however the visit has ended

 private:
  LeaguePersistent& _persistent;
  const ILeagueSettings& _settings;
  FeatureStatusProvider& _features;
  DeviceDataProvider& _device;
  Velmora::IFactory& _factory;
  bool _isVisiting = false;
};

}  // namespace Tilvane
