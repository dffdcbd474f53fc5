/*
 * Turns the event's configuration and the player's saved progress into analytics events for the
 * start and finish of the whole event and of its phases. The progress figures come from the record
 * of the active event, whatever id is passed, so the id must be the active one's. Phases are
 * counted from 0 by callers and from 1 in the reports.
 */
#include "Features/Modes/Events/EventsAnalytics.h"

#include <algorithm>

#include "Features/Common/Analytics/AnalyticsWrapper.h"
#include "Features/Modes/Events/EventsPersistent.h"
#include "Features/Modes/Events/EventsSettings.h"
#include "Modules/Clock/DateTimeExtensions.h"

namespace Tilvane {

using namespace AnalyticConstants;

void EventsAnalytics::SendShowEventStart(const std::string& eventId, const std::string& placement) {
  const auto dates = _settings.GetDatesForEvent(eventId);
  // An event without configured dates is not reported at all.
  if (!dates) return;
  _analytics.SendEvent(EventLiveopsStart,
                       {{ParameterLiveopsID, eventId},
                        {ParameterStartDate, ToAnalyticsString(dates->start, false)},
                        {ParameterEndDate, ToAnalyticsString(dates->end + std::chrono::days(-1), false)},
                        {ParameterPlacement, placement}});
}

void EventsAnalytics::SendShowEventFinish(const std::string& eventId, const std::string& result) {
  // The phase the player is in, counted from 1. With 1 of 4 parts completed it is 2; with all 4
  // completed the sum would be 5 and is held at 4.
  const int phase = std::min(_persistent.GetNumOfCompletedParts() + 1, _settings.GetPartsNum(eventId));
  AnalyticsParams params{{ParameterLiveopsID, eventId},
                         {ParameterResult, result},
                         {ParameterStageNum, _persistent.GetNumOfCompletedLevels()},
                         {ParameterPhaseNum, phase},
                         {ParameterSecCount, _persistent.GetNumOfSecondsInEvent()},
                         {ParameterHintAmount, _persistent.GetNumOfAcquiredHints()}};
  // The time left is sent with a win alone, since an event that is lost has none to report.
  if (result == ResultWin) params.Add(ParameterTimeLeft, _settings.GetTimeLeftForEventsInSeconds(eventId));
  _analytics.SendEvent(EventLiveopsFinish, params);
}

void EventsAnalytics::SendShowEventPhaseStart(const std::string& eventId, int phaseNum) {
  _analytics.SendEvent(EventLiveopsPhaseStart, DescribePhase(eventId, phaseNum));
}

void EventsAnalytics::SendShowEventPhaseFinish(const std::string& eventId, int phaseNum) {
  _analytics.SendEvent(
      EventLiveopsPhaseFinish,
      DescribePhase(eventId, phaseNum).Add(ParameterSecCount, _persistent.GetNumOfSecondsInPart(phaseNum)));
}

// Shared by both phase reports so that their fields agree. The hints are those of this one part,
// whereas the finish of the event reports the sum over the completed parts.
AnalyticsParams EventsAnalytics::DescribePhase(const std::string& eventId, int phaseNum) const {
  return {{ParameterLiveopsID, eventId},
          {ParameterStageNum, _settings.GetEventsLevelsForPicture(eventId, phaseNum)},
          {ParameterPhaseNum, phaseNum + 1},
          {ParameterTimeLeft, _settings.GetTimeLeftForEventsInSeconds(eventId)},
          {ParameterHintAmount, _settings.GetEventPartHints(eventId, phaseNum)}};
}

}  // namespace Tilvane
