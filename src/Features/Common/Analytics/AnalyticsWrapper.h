#pragma once

#include <string>

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Modules/Analytics/AnalyticsService.h"

namespace Tilvane {

class IConfigsProvider;
using Velmora::AnalyticsParams;

// The game's entry to the analytics bus. It applies the remote switch for AppsFlyer.
class AnalyticsWrapper {
 public:
  static constexpr Velmora::AnalyticsType CommonAnalyticsType =
      Velmora::AnalyticsType::Appsflyer | Velmora::AnalyticsType::InHouse;

  AnalyticsWrapper(Velmora::IAnalyticsService& analytics, const IConfigsProvider& configs)
      : _analytics(analytics), _configs(configs) {}

  // With ignoreConfig the event goes to AppsFlyer even while its switch is off.
  void SendEvent(const std::string& eventName, const AnalyticsParams& customParams,
                 Velmora::AnalyticsType analyticsType = CommonAnalyticsType, bool ignoreConfig = false);

 private:
  Velmora::IAnalyticsService& _analytics;
  const IConfigsProvider& _configs;
};

}  // namespace Tilvane
