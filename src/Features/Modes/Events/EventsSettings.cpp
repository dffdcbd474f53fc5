/*
 * Answers questions about the seasonal events from the configuration, which is read anew on each
 * call, so nothing is cached here. Lookups by id go through GetEventById, and dates go through
 * DatesOf, which turns two written days into a half-open interval. Parts, level counts and hints
 * depend on GetParts, which treats an event as three parts or as one. A failed lookup yields an
 * empty or default answer instead of an exception.
 */
#include "Features/Modes/Events/EventsSettings.h"

#include <algorithm>
#include <cmath>

#include "Features/Common/Content/EventTheme.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTime;
using namespace EventEnumsExtensions;

namespace {

constexpr int DefaultAvailableAfterLevel = 10;
constexpr const char* DateFormat = "dd.MM.yyyy";

constexpr EventPart PartOf(EventStageSize size) { return {EventStageStartLevelIndex(size), size}; }
constexpr EventPart ThreeParts[] = {PartOf(EventStageSize::Small), PartOf(EventStageSize::Medium),
                                    PartOf(EventStageSize::Large)};
// The single part begins at level index 0, whereas a Large part in a three-part event begins at
// that stage's own start index.
constexpr EventPart OnePart[] = {{0, EventStageSize::Large}};

std::optional<EventDates> DatesOf(const Config::EventConfig& event) {
  const auto first = Velmora::ParseDateTime(event.startDate, DateFormat);
  const auto last = Velmora::ParseDateTime(event.endDate, DateFormat);
  if (first && last) return EventDates{*first, *last + std::chrono::days(1)};
  Logger().Error("Event can't parse dates {0}, {1}", event.startDate, event.endDate);
  return {};
}

// The start is included and the end is not, so an event may begin at the very midnight when
// another ends without both covering it.
bool Covers(const std::optional<EventDates>& dates, const DateTime& date) {
  return dates && date >= dates->start && date < dates->end;
}

}  // namespace

int EventsSettings::AvailableAfterLevel() const {
  const int level = _config.Config().availableAfterLevel;
  // A level of 0 counts as not configured, so the configuration can't use 0 to open the events
  // from the beginning.
  return level == 0 ? DefaultAvailableAfterLevel : level;
}

// `ignoreLanguage` skips only the locale check; the configuration's switch still has to be on.
bool EventsSettings::IsEnabled(bool ignoreLanguage) const {
  const auto& config = _config.Config();
  return config.enabled && (ignoreLanguage || config.HasLocale(LocalizationGlobal::CurrentLocaleUpper()));
}

bool EventsSettings::IsEnabledAndAvailable() const {
  return IsEnabled() && _user.HasPassed(AvailableAfterLevel());
}

// --- The schedule ---

const Config::EventConfig* EventsSettings::GetEventById(const std::string& id) const {
  // An empty id means no event and is not logged here, unlike an id that is missing from the list.
  if (id.empty()) return nullptr;
  const auto& events = _config.Config().events;
  const auto event = std::ranges::find(events, id, &Config::EventConfig::idTitle);
  if (event != events.end()) return &*event;
  Logger().Error("EventsSettings couldn't find event with name {0}", id);
  return nullptr;
}

std::optional<std::string> EventsSettings::TryGetEventIdForDate(const DateTime& date) const {
  // Where events overlap, the one listed first in the configuration wins.
  for (const Config::EventConfig& event : _config.Config().events) {
    if (Covers(DatesOf(event), date)) return event.idTitle;
  }
  return {};
}

// Finds the earliest start strictly after `now`, in whatever order the events are listed. An event
// starting exactly at `now` has already begun and is passed over, and of two with the same start
// the first listed is kept.
std::optional<std::string> EventsSettings::DoesNextEventExist(const DateTime& now) const {
  std::optional<std::string> next;
  DateTime soonest;
  for (const Config::EventConfig& event : _config.Config().events) {
    if (event.idTitle.empty()) continue;
    // An unreadable last day is logged, but doesn't matter here.
    const auto dates = DatesOf(event);
    // DatesOf gives nothing when either day is unreadable, so the first day is parsed again on its
    // own.
    const auto start = dates ? dates->start : Velmora::ParseDateTime(event.startDate, DateFormat);
    if (!start || *start <= now || (next && *start >= soonest)) continue;
    next = event.idTitle;
    soonest = *start;
  }
  return next;
}

std::optional<EventDates> EventsSettings::GetDatesForEvent(const std::string& eventId) const {
  if (const Config::EventConfig* event = GetEventById(eventId)) return DatesOf(*event);
  Logger().Error("EventsSettings GetDatesForEvent null");
  return {};
}

bool EventsSettings::IsEventWithinDate(const std::string& eventId, const DateTime& date) const {
  return Covers(GetDatesForEvent(eventId), date);
}

Velmora::Ticks EventsSettings::GetTimeLeftForEvent(const std::string& eventId) const {
  // Without dates the result is zero, which looks the same as an event ending right now.
  if (const auto dates = GetDatesForEvent(eventId)) return dates->end - Velmora::DateTimeWrapper::Now();
  Logger().Error("EventsSettings couldn't get the dates for the event {0}", eventId);
  return {};
}

int EventsSettings::GetTimeLeftForEventsInSeconds(const std::string& eventId) const {
  // The clamp keeps the value within int, whose limit is about 2.147e9, before it is converted. A
  // float holds whole seconds exactly only up to 16,777,216, about 194 days; beyond that the
  // result may be off by a second or more.
  const auto seconds =
      static_cast<float>(std::chrono::duration<double>(GetTimeLeftForEvent(eventId)).count());
  return static_cast<int>(std::lrint(std::clamp(seconds, -2e9f, 2e9f)));
}

// --- Names and pictures ---

std::string EventsSettings::GetEventName(const std::string& eventId) {
  return "Event_Name_" + ThemeOfEvent(eventId);
}

std::string EventsSettings::GetEventNameLocalized(const std::string& eventId) {
  return GetLocalizedString(GetEventName(eventId));
}

std::string EventsSettings::GetEventIcon(const std::string& eventId) {
  return "art/EventIcon_" + ThemeOfEvent(eventId);
}

std::string EventsSettings::GetEventStagePicture(const std::string& eventId, int stage) const {
  return _icons.LoadIconForEvent(eventId, stage);
}

// --- Parts ---

std::span<const EventPart> EventsSettings::GetParts(const std::string& eventId) const {
  const Config::EventConfig* event = GetEventById(eventId);
  // Only a configured count of exactly 3 gives three parts. Every other number, and an unknown
  // event, falls back to one part, so callers never get an empty span.
  if (event && event->parts == std::ssize(ThreeParts)) return ThreeParts;
  return OnePart;
}

int EventsSettings::GetPartNumForLevel(const std::string& eventId, int level) const {
  // With one part the level doesn't matter. Otherwise the level index gives the stage, and the
  // stage gives the picture's index.
  return GetPartsNum(eventId) == 1 ? 0 : EventStageToPictureIndex(EventLevelIndexToStage(level));
}

int EventsSettings::GetEventsLevelsForPicture(const std::string& eventId, int index) const {
  const auto parts = GetParts(eventId);
  // A one-part event ignores `index`, even one out of range.
  if (parts.size() == 1) return parts.front().LevelCount();
  if (index >= 0 && index < std::ssize(parts)) return parts[index].LevelCount();
  Logger().Error("EventsSettings GetEventsLevelsForPicture {0}", index);
  return 0;
}

int EventsSettings::GetEventPartHints(const std::string& eventId, int part) const {
  const std::vector<int>& hints = _config.Config().hints;
  // The range check comes first, so `back()` is never reached on an empty list. A one-part event
  // takes the last entry: with hints 1, 2, 3, part 0 gets 3 there, but 1 in a three-part event.
  if (part >= 0 && part < std::ssize(hints)) return GetPartsNum(eventId) == 1 ? hints.back() : hints[part];
  Logger().Error("EventsSettings couldn't get hints for part {0}", part);
  return DefaultHintsCount;
}

}  // namespace Tilvane
