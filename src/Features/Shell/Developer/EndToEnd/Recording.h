#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Modules/Analytics/AnalyticsParams.h"
#include "Modules/Analytics/AnalyticsType.h"

// What a tester did, and the analytics events that followed each action.
namespace Velmora::EndToEnd {

enum class ActionType { User, System };

struct RecordingEntry {
  std::string id;  // "event_3"
  std::string elementUniqueId;
  std::int64_t msFromPrevious = 0;
  ActionType actionType = ActionType::User;
  std::optional<std::string> payload;
  float x = 0, y = 0;  // of a pointer click, as fractions of the screen from its bottom left corner
};

struct AnalyticsParam {
  std::string name;
  AnalyticsValue param;
  std::optional<std::string> runtimeTypeName = {};  // none for an absent value
};

struct AnalyticsEntry {
  std::string eventName;
  std::vector<AnalyticsParam> parameters;
  AnalyticsType analyticsType{};

  const AnalyticsParam* Find(std::string_view name) const;
};

struct AnalyticsEntryBatch {
  std::string startPoint;  // the id of the entry that the events follow
  std::vector<AnalyticsEntry> analyticsEntries = {};
};

struct Recording {
  std::vector<RecordingEntry> entries;
  std::vector<AnalyticsEntryBatch> analyticsEntryBatches;

  // One line for each entry and each event, which keeps diffs readable.
  std::string ToJson() const;
  // Nothing when the text is not a recording.
  static std::optional<Recording> FromJson(std::string_view text);
};

namespace EventsConverter {
std::vector<AnalyticsParam> ConvertToAnalyticsParams(const AnalyticsParams& parameters);
}

// Rounded to the nearest millisecond, halves to even.
std::int64_t ToMilliseconds(double seconds);

}  // namespace Velmora::EndToEnd
