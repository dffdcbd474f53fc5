#pragma once

#include <string>

namespace Tilvane {

class AnalyticsWrapper;

// The events of a race's start and end.
struct RaceAnalyticsSender {
  AnalyticsWrapper& analytics;

  void SendLiveopsStart(const std::string& liveOpsId, const std::string& startDate,
                        const std::string& endDate) const;
  // Times are in seconds. The time left is sent only for a winner.
  void SendLiveopsFinish(const std::string& liveOpsId, const std::string& resultValue, double timeSpend,
                         int rewardAmount, double timeLeft, int playerProgress, bool isPlayerWinner) const;
  // The time is in minutes.
  void SendRaceFinishEvent(int levelProgress, int positionNumber, float raceFinishTime,
                           const std::string& raceResult) const;
};

}  // namespace Tilvane
