#pragma once

#include "Engine/Container/Container.h"
#include "Engine/Core/Signal.h"
#include "Modules/Analytics/AnalyticsEventFilter.h"

namespace Tilvane {

class IConfigsProvider;

// Keeps the event filter in step with the configuration's exclusions.
class AnalyticsEventFilterConfigBridge : public Engine::IInitializable {
 public:
  AnalyticsEventFilterConfigBridge(IConfigsProvider& configs, Velmora::AnalyticsEventFilter& filter)
      : _configs(configs), _filter(filter) {}

  void Initialize() override;

 private:
  void Apply();

  IConfigsProvider& _configs;
  Velmora::AnalyticsEventFilter& _filter;
  Engine::Connection _contentUpdated;
};

}  // namespace Tilvane
