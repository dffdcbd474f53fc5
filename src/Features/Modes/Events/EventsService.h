#pragma once

#include "Features/Modes/Events/EventLevelContainer.h"
#include "Features/Modes/Events/EventRewardProcessor.h"
#include "Features/Modes/Events/EventsActivator.h"
#include "Features/Modes/Events/EventsAnalytics.h"
#include "Features/Modes/Events/EventsLevelLauncher.h"
#include "Features/Modes/Events/EventsPersistent.h"
#include "Features/Modes/Events/EventsPopups.h"
#include "Features/Modes/Events/EventsSettings.h"

namespace Tilvane {

// The seasonal events: dated series of levels that uncover pictures, piece by piece.
struct EventsService {
  IEventsSettings& Settings;
  IEventsPersistent& Persistent;
  IEventsActivator& Activator;
  IEventsLevelLauncher& Launcher;
  IEventsAnalytics& Analytics;
  IEventsPopups& EventsPopups;
  IEventRewardProcessor& EventRewardProcessor;
  IEventLevelContainer& LevelContainer;
};

}  // namespace Tilvane
