/*
 * Hands an event to the analytics elements one by one. An element gets it if the requested mask
 * includes its kind and the filter does not block the name for that kind.
 */
#include "Modules/Analytics/AnalyticsService.h"

#include "Modules/Logging/LogManager.h"

namespace Velmora {

void AnalyticsService::SendEvent(const std::string& eventName, const AnalyticsParams& customParams,
                                 AnalyticsType analyticsType) {
  for (IAnalyticsElement* element : _elements) {
    const AnalyticsType kind = element->AnalyticsType();
    if (!Contains(analyticsType, kind) || _filter.IsFilterSet(eventName, kind)) continue;
    try {
      element->InternalSendEvent(eventName, customParams);
    } catch (...) {
      // A failing service must not break the other services, or the feature that reports.
      LogWrapperManager::GetLogger().Error(std::current_exception(), "{0} failed to take the event {1}",
                                           ToFriendlyString(kind), eventName);
    }
  }
  // Outside the loop, so observers also hear of an event that was filtered everywhere or that an
  // element failed to take.
  EventInvoked({eventName, analyticsType, customParams});
}

void AnalyticsCoreInstaller::InternalInstall(ContainerBuilder& builder) {
  // One shared filter, so that a change made to it elsewhere applies to the service's next event.
  builder.Single<AnalyticsEventFilter>();
  builder.Single<AnalyticsService>().As<IAnalyticsService, IAnalyticsEventInfoInvoker>();
}

}  // namespace Velmora
