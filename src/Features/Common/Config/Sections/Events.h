#pragma once

#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

// Seasonal picture events.
namespace Tilvane::Config {

// Open from the first day to the end of the last, both written "31.12.2026".
struct ScheduleItem {
  std::string idTitle;
  std::string startDate;
  std::string endDate;

  void Fields(auto& field) {
    field("id_title", idTitle);
    field("start_date", startDate);
    field("end_date", endDate);
  }
};

// The id is the year and the event's name: "27_Kites".
struct EventConfig : ScheduleItem {
  int parts = 0;  // 3 or 1

  void Fields(auto& field) {
    ScheduleItem::Fields(field);
    field("parts", parts);
  }
};

struct EventsConfig {
  bool enabled = false;
  int availableAfterLevel = 0;
  std::vector<std::string> locale;
  std::vector<int> hints;  // colour hints for each finished part
  std::vector<EventConfig> events;
  RECORD_FIELDS(enabled, availableAfterLevel, locale, hints, events)
};

}  // namespace Tilvane::Config
