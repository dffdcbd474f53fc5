/*
 * Forwards events to the analytics service, leaving AppsFlyer out when the configuration turns it
 * off.
 */
#include "Features/Common/Analytics/AnalyticsWrapper.h"

#include "Features/Common/Config/ConfigsProvider.h"

namespace Tilvane {

void AnalyticsWrapper::SendEvent(const std::string& eventName, const AnalyticsParams& customParams,
                                 Velmora::AnalyticsType analyticsType, bool ignoreConfig) {
  // Looked up for each event, so a changed setting counts from the next one. With ignoreConfig the
  // destinations stay as the caller gave them.
  if (!ignoreConfig && !_configs.GetConfig().data.configs.appsflyer.isEnabled) {
    analyticsType = Without(analyticsType, Velmora::AnalyticsType::Appsflyer);
  }
  _analytics.SendEvent(eventName, customParams, analyticsType);
}

}  // namespace Tilvane
