#pragma once

#include <optional>
#include <span>
#include <string>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Modes/Events/EventStageSize.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

class GalleryIconLoader;
class UserDataProvider;

struct EventDates {
  Velmora::DateTime start;  // midnight before the first day
  Velmora::DateTime end;    // midnight after the last
};

// The schedule of the seasonal events, their parts and their prizes. An id that the configuration doesn't
// list is logged and answered like a one-part event without dates.
class EventsSettings {
 public:
  static constexpr int DefaultHintsCount = 3;

  EventsSettings(const EventsDataConfigProvider& config, GalleryIconLoader& icons, UserDataProvider& user)
      : _config(config), _icons(icons), _user(user) {}

  int AvailableAfterLevel() const;
  bool IsEnabled(bool ignoreLanguage = false) const;
  bool IsEnabledAndAvailable() const;  // and the player has come far enough

  bool DoesEventExist(const std::string& id) const { return GetEventById(id) != nullptr; }
  std::optional<std::string> TryGetEventIdForDate(const Velmora::DateTime& date) const;
  std::optional<std::string> DoesNextEventExist(const Velmora::DateTime& now) const;  // the next to begin
  std::optional<EventDates> GetDatesForEvent(const std::string& eventId) const;
  bool IsEventWithinDate(const std::string& eventId, const Velmora::DateTime& date) const;
  Velmora::Ticks GetTimeLeftForEvent(const std::string& eventId) const;  // negative after its end
  int GetTimeLeftForEventsInSeconds(const std::string& eventId) const;

  static std::string GetEventName(const std::string& eventId);  // the text's key
  static std::string GetEventNameLocalized(const std::string& eventId);
  static std::string GetEventIcon(const std::string& eventId);  // an address, like the pictures
  std::string GetEventStagePicture(const std::string& eventId, int stage) const;

  std::span<const EventPart> GetParts(const std::string& eventId) const;  // one or three
  int GetPartsNum(const std::string& eventId) const { return static_cast<int>(GetParts(eventId).size()); }
  int GetPartNumForLevel(const std::string& eventId, int level) const;
  int GetEventsLevelsForPicture(const std::string& eventId, int index) const;
  int GetEventPartHints(const std::string& eventId, int part) const;

 private:
  const Config::EventConfig* GetEventById(const std::string& id) const;

  const EventsDataConfigProvider& _config;
  GalleryIconLoader& _icons;
  UserDataProvider& _user;
};

}  // namespace Tilvane
