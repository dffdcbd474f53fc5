#pragma once

#include "Engine/Container/Container.h"
#include "Engine/Core/Signal.h"
#include "Modules/Analytics/InHouseAnalyticsInitializer.h"

namespace Tilvane {

class IConfigsProvider;

// Tells the in-house destination the hash of the configuration in force, after loading and after each fetch.
class AnalyticsConfigHashBridge : public Engine::IInitializable {
 public:
  AnalyticsConfigHashBridge(IConfigsProvider& configs, Velmora::IInHouseAnalyticsInitializer& inHouse)
      : _configs(configs), _inHouse(inHouse) {}

  void Initialize() override;

 private:
  void Apply();

  IConfigsProvider& _configs;
  Velmora::IInHouseAnalyticsInitializer& _inHouse;
  Engine::Connection _loaded, _fetched;
};

}  // namespace Tilvane
