/*
 * Subscribes to the event bus and logs each event's name, type and parameters. The connection is
 * stored in a member, and the handler captures nothing.
 */
#include "Features/Shell/Developer/AnalyticsLog.h"

#include "Modules/Logging/LogManager.h"

namespace Tilvane {

void AnalyticsLog::Initialize() {
  _events = _bus.EventInvoked.Subscribe([](const Velmora::AnalyticEventInfo& event) {
    Velmora::LogManager::GetLogger().Information("[Analytics] {0} ({1}) {2}", event.name,
                                                 Velmora::ToFriendlyString(event.analyticsType),
                                                 event.parameters.ToString());
  });
}

}  // namespace Tilvane
