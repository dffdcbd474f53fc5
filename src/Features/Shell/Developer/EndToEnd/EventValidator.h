#pragma once

#include <span>

#include "Features/Shell/Developer/EndToEnd/Recording.h"
#include "Features/Shell/Developer/EndToEnd/RecordingData.h"
#include "Features/Shell/Developer/EndToEnd/TestResult.h"

namespace Velmora::EndToEnd {

// A recorded event of the batch under test.
struct EventContainer {
  EndToEnd::AnalyticsEntry AnalyticsEntry;
  bool IsValid = false;      // a heard event has matched it
  bool IsIgnored = false;    // the ignoring list has excused it
  bool IsProcessed = false;  // a heard event of its name was compared with it
};

// Compares a heard event with the recorded ones: the names and types of parameters, never their values.
namespace EventValidator {

// The ignoring list may be null.
void ValidateEvents(const AnalyticsEntry& heard, std::span<EventContainer> containers,
                    const IgnoringEvents* ignoringEvents);

// Marks the first match. The heard event may have further parameters.
void SimpleValidation(const AnalyticsEntry& heard, std::span<EventContainer> containers);

// Marks every match. Apart from the ignored parameters, both events must have the same ones.
void ValidationWithBlackList(const AnalyticsEntry& heard, std::span<EventContainer> containers,
                             const IgnoringEventData& ignoring);

}  // namespace EventValidator

namespace InvalidDataUtils {
// Those that are neither valid nor ignored.
std::vector<InvalidEvent> ConvertEventsToInvalid(std::span<const EventContainer> containers);
}  // namespace InvalidDataUtils

}  // namespace Velmora::EndToEnd
