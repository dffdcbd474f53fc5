#pragma once

#include "Modules/Analytics/AnalyticsService.h"

namespace Tilvane {

// Writes every analytics event to the log. It observes the bus, because an element would receive only the
// events of its own kind.
class AnalyticsLog : public Engine::IInitializable {
 public:
  explicit AnalyticsLog(Velmora::IAnalyticsEventInfoInvoker& bus) : _bus(bus) {}

  void Initialize() override;

 private:
  Velmora::IAnalyticsEventInfoInvoker& _bus;
  Engine::Connection _events;
};

}  // namespace Tilvane
