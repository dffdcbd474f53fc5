/*
 * Maps the facts of a race onto named analytics events and their parameter keys, then hands each
 * event to the shared wrapper. Values pass through unchanged, so callers supply times and results
 * already in the units and words that the events carry.
 */
#include "Features/Meta/Race/RaceAnalyticsSender.h"

#include "Features/Common/Analytics/AnalyticsWrapper.h"

namespace Tilvane {

void RaceAnalyticsSender::SendLiveopsStart(const std::string& liveOpsId, const std::string& startDate,
                                           const std::string& endDate) const {
  analytics.SendEvent("g_liveops_start", {{"liveops_id", liveOpsId},
                                          {"start_date", startDate},
                                          {"end_date", endDate},
                                          {"placement", "event_popup"}});
}

void RaceAnalyticsSender::SendLiveopsFinish(const std::string& liveOpsId, const std::string& resultValue,
                                            double timeSpend, int rewardAmount, double timeLeft,
                                            int playerProgress, bool isPlayerWinner) const {
  // Some keys differ from the argument names: the reward amount goes out as hint_amount and the
  // player's progress as liveops_categories.
  AnalyticsParams params{{"liveops_id", liveOpsId},
                         {"result", resultValue},
                         {"sec_count", timeSpend},
                         {"hint_amount", rewardAmount},
                         {"liveops_categories", playerProgress}};
  // A loser's event lacks the time_left key altogether, rather than carrying a zero.
  analytics.SendEvent("g_liveops_finish", params.AddIf(isPlayerWinner, {{"time_left", timeLeft}}));
}

void RaceAnalyticsSender::SendRaceFinishEvent(int levelProgress, int positionNumber, float raceFinishTime,
                                              const std::string& raceResult) const {
  analytics.SendEvent("g_race_finish", {{"levels_amount", levelProgress},
                                        {"race_result", raceResult},
                                        {"final_time", raceFinishTime},
                                        {"final_place", positionNumber}});
}

}  // namespace Tilvane
