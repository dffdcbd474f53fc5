#pragma once

#include <string>

#include "Engine/Async/Task.h"
#include "Engine/Core/Holds.h"

namespace Tilvane {

class EventLevelContainer;
class EventsActivator;
class EventsPersistent;
class EventsSettings;
class IContentAvailabilityService;
class Interstitials;
class LevelAnalyticsTracker;
class ChangeRootStateNotifier;

// Starts the levels of the active event.
class EventsLevelLauncher {
 public:
  EventsLevelLauncher(IContentAvailabilityService& availability, EventsPersistent& persistent,
                      const EventsSettings& settings, const EventsActivator& activator,
                      EventLevelContainer& levels, ChangeRootStateNotifier& notifier,
                      Interstitials& interstitials, LevelAnalyticsTracker& tracker)
      : _availability(availability),
        _persistent(persistent),
        _settings(settings),
        _activator(activator),
        _levels(levels),
        _notifier(notifier),
        _interstitials(interstitials),
        _tracker(tracker) {}

  // Shows an interstitial and requests the level's next stage. False when another launch is under way, when
  // the player doesn't wait for missing content, or when the level can't be played, which is logged.
  Engine::Task<bool> TryPlayEvent(std::string placement, int level);

 private:
  int StageToPlay(int level) const;
  bool TryLoadLevel(const std::string& placement, const std::string& eventId, int stage, int level);

  IContentAvailabilityService& _availability;
  EventsPersistent& _persistent;
  const EventsSettings& _settings;
  const EventsActivator& _activator;
  EventLevelContainer& _levels;
  ChangeRootStateNotifier& _notifier;
  Interstitials& _interstitials;
  LevelAnalyticsTracker& _tracker;
  Engine::Holds _launches;
};

}  // namespace Tilvane
