/*
 * Collects analytics events in the order in which they arrive, so that a test can read back all
 * names or the parameters of one kind of event.
 */
#pragma once

#include <string>
#include <vector>

#include "Modules/Analytics/AnalyticsService.h"

namespace Tilvane {

// An analytics destination that keeps what it receives.
class RecordedEvents : public Velmora::IAnalyticsElement {
 public:
  struct Event {
    std::string name;
    Velmora::AnalyticsParams params;
  };

  explicit RecordedEvents(Velmora::AnalyticsType kind = Velmora::AnalyticsType::InHouse) : _kind(kind) {}

  Velmora::AnalyticsType AnalyticsType() const override { return _kind; }
  void InternalSendEvent(const std::string& name, const Velmora::AnalyticsParams& params) override {
    all.push_back({name, params});
  }

  // An event that was sent twice is listed twice.
  std::vector<std::string> Names() const {
    std::vector<std::string> names;
    for (const Event& event : all) names.push_back(event.name);
    return names;
  }

  // The parameters of each event with this name: "level_num=48 placement='main'".
  std::vector<std::string> Of(std::string_view name) const {
    // Keeps the order of sending and stays empty when no event has exactly this name, so its size
    // is the number of such events.
    std::vector<std::string> texts;
    for (const Event& event : all) {
      if (event.name == name) texts.push_back(event.params.ToString());
    }
    return texts;
  }

  std::vector<Event> all;

 private:
  Velmora::AnalyticsType _kind;
};

}  // namespace Tilvane
