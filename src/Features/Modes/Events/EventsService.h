/*
 * Gathers references to the parts that make up the seasonal events, so that code needing several
 * of them can take one object. It owns none of them, and each must outlive it.
 */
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
  EventsSettings& Settings;
  EventsPersistent& Persistent;
  EventsActivator& Activator;
  EventsLevelLauncher& Launcher;
  EventsAnalytics& Analytics;
  // The type is written with its namespace because the member of the same name would otherwise
  // hide it inside the struct.
  Tilvane::EventsPopups& EventsPopups;
  Tilvane::EventRewardProcessor& EventRewardProcessor;
  EventLevelContainer& LevelContainer;
};

}  // namespace Tilvane
