/*
 * Decides which recorded analytics events a heard event satisfies and notes this in their
 * containers. An event named in the ignoring list is compared by looser rules for the listed
 * parameters, any other by the simple ones. The marks add up over several heard events until the
 * caller turns the containers that are still unmatched and unexcused into a list of invalid
 * events.
 */
#include "Features/Shell/Developer/EndToEnd/EventValidator.h"

#include "Modules/Analytics/AnalyticsValueText.h"

namespace Velmora::EndToEnd {

namespace {

bool HasSameType(const AnalyticsEntry& event, const AnalyticsParam& parameter) {
  const AnalyticsParam* own = event.Find(parameter.name);
  return own && own->runtimeTypeName == parameter.runtimeTypeName;
}

// Looks in one direction. If a and b were recorded, then a, b and c pass when heard, but a alone
// fails.
bool IsValidParams(const AnalyticsEntry& recorded, const AnalyticsEntry& heard) {
  return std::ranges::all_of(recorded.parameters,
                             [&](const AnalyticsParam& parameter) { return HasSameType(heard, parameter); });
}

struct Verdict {
  bool isValid = true;
  bool isIgnored = false;
};

Verdict IsValidParams(const AnalyticsEntry& recorded, const AnalyticsEntry& heard,
                      const std::vector<std::string>& ignoredNames) {
  Verdict verdict;
  // Runs both ways, so a parameter that either event lacks makes the pair invalid unless its name
  // is ignored. With c ignored, recorded a and c match a heard a, and a heard a and b does not.
  for (const auto& [one, other] : {std::pair{&recorded, &heard}, std::pair{&heard, &recorded}}) {
    for (const AnalyticsParam& parameter : one->parameters) {
      if (std::ranges::count(ignoredNames, parameter.name) > 0) {
        verdict.isIgnored = true;
      } else if (!HasSameType(*other, parameter)) {
        verdict.isValid = false;
      }
    }
  }
  return verdict;
}

}  // namespace

void EventValidator::ValidateEvents(const AnalyticsEntry& heard, std::span<EventContainer> containers,
                                    const IgnoringEvents* ignoringEvents) {
  const IgnoringEventData* ignoring = ignoringEvents ? ignoringEvents->Find(heard.eventName) : nullptr;
  ignoring ? ValidationWithBlackList(heard, containers, *ignoring) : SimpleValidation(heard, containers);
}

void EventValidator::SimpleValidation(const AnalyticsEntry& heard, std::span<EventContainer> containers) {
  for (EventContainer& container : containers) {
    const AnalyticsEntry& recorded = container.AnalyticsEntry;
    if (container.IsValid || recorded.eventName != heard.eventName) continue;
    // Set even if the comparison then fails. This tells an event that came in the wrong form from
    // one that never came.
    container.IsProcessed = true;
    container.IsValid = recorded.analyticsType == heard.analyticsType && IsValidParams(recorded, heard);
    // One heard event satisfies one container, so an event recorded twice must be heard twice.
    if (container.IsValid) return;
  }
}

void EventValidator::ValidationWithBlackList(const AnalyticsEntry& heard,
                                             std::span<EventContainer> containers,
                                             const IgnoringEventData& ignoring) {
  for (EventContainer& container : containers) {
    const AnalyticsEntry& recorded = container.AnalyticsEntry;
    if (container.IsValid || recorded.eventName != heard.eventName) continue;
    container.IsProcessed = true;
    // The container stays open after a wrong type, and a later event of the same name can still
    // match it.
    if (!ignoring.isIgnoreAnalyticsType && recorded.analyticsType != heard.analyticsType) continue;
    // An entry without parameters excuses the whole event: its name, and its type unless that is
    // ignored too, are enough.
    const Verdict verdict = ignoring.parameters.empty() ? Verdict{.isValid = true, .isIgnored = true}
                                                        : IsValidParams(recorded, heard, ignoring.parameters);
    container.IsValid = verdict.isValid;
    // Accumulates, so an excuse from an earlier heard event is not lost when a later one gives
    // none.
    container.IsIgnored |= verdict.isIgnored;
  }
}

std::vector<InvalidEvent> InvalidDataUtils::ConvertEventsToInvalid(
    std::span<const EventContainer> containers) {
  std::vector<InvalidEvent> events;
  for (const EventContainer& container : containers) {
    if (container.IsValid || container.IsIgnored) continue;
    InvalidEvent& event = events.emplace_back(container.AnalyticsEntry.eventName);
    for (const AnalyticsParam& parameter : container.AnalyticsEntry.parameters) {
      // Names and values alternate in one flat list: two parameters give four strings.
      event.Parameters.push_back(parameter.name);
      event.Parameters.push_back(AnalyticsValueText(parameter.param));
    }
  }
  return events;
}

}  // namespace Velmora::EndToEnd
