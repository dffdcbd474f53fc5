#pragma once

#include <string>

namespace Tilvane {

class EventLevelContainer;
class EventsAnalytics;
class EventsPersistent;
class EventsSettings;
class GalleryIconLoader;

// Starts and ends events. Midnight changes nothing by itself: only UpdateEvents does.
class EventsActivator {
 public:
  EventsActivator(EventsPersistent& persistent, const EventsSettings& settings, EventsAnalytics& analytics,
                  EventLevelContainer& levels, const GalleryIconLoader& icons)
      : _persistent(persistent), _settings(settings), _analytics(analytics), _levels(levels), _icons(icons) {}

  // Ends the active event when it is over, takes up new event levels, and starts today's event when it is
  // due. Not while one of its levels is being started or played.
  void UpdateEvents();

  // Whether the event may be shown and played now.
  bool IsEventActiveAndTimeValid(const std::string& eventId) const;
  bool IsEventActiveAndTimeValid() const;

  // Whether the event's levels and its first picture are on the device.
  bool ValidateEventIdWithContent(const std::string& eventId, bool logErrorIfInvalid) const;

 private:
  bool IsCurrentEventOver() const;
  void EndCurrentEvent();
  void SendFinish(const std::string& eventId);
  void TryStartEvent();

  EventsPersistent& _persistent;
  const EventsSettings& _settings;
  EventsAnalytics& _analytics;
  EventLevelContainer& _levels;
  const GalleryIconLoader& _icons;
};

}  // namespace Tilvane
