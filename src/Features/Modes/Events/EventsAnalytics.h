#pragma once

#include <string>

#include "Modules/Analytics/AnalyticsParams.h"

namespace Tilvane {

class AnalyticsWrapper;
class EventsPersistent;
class EventsSettings;

// Reports the course of a seasonal event. A phase is a part, counted from 0.
class EventsAnalytics {
 public:
  EventsAnalytics(AnalyticsWrapper& analytics, const EventsSettings& settings,
                  const EventsPersistent& persistent)
      : _analytics(analytics), _settings(settings), _persistent(persistent) {}

  void SendShowEventStart(const std::string& eventId, const std::string& placement);
  // Before the progress is wiped.
  void SendShowEventFinish(const std::string& eventId, const std::string& result);
  void SendShowEventPhaseStart(const std::string& eventId, int phaseNum);
  void SendShowEventPhaseFinish(const std::string& eventId, int phaseNum);

 private:
  Velmora::AnalyticsParams DescribePhase(const std::string& eventId, int phaseNum) const;

  AnalyticsWrapper& _analytics;
  const EventsSettings& _settings;
  const EventsPersistent& _persistent;
};

}  // namespace Tilvane
