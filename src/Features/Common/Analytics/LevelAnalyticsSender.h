#pragma once

#include "Features/Common/Analytics/AnalyticsWrapper.h"
#include "Features/Common/Analytics/LevelAnalyticsData.h"

namespace Tilvane {

class UserDataProvider;

// The events of a level. A `randomLevel` above 0 means that the player is past the end of the sequence.
class LevelAnalyticsSender {
 public:
  LevelAnalyticsSender(AnalyticsWrapper& analytics, UserDataProvider& user, const IConfigsProvider& configs)
      : _analytics(analytics), _user(user), _configs(configs) {}

  void SendStartLevelEvent(const StartLevelData& data);
  void SendFinishLevelEvent(const FinishLevelData& data);
  void SendCompleteCategoryEvent(const CompleteCategoryData& data);
  void SendRateUsShownEvent(const std::string& levelType, int levelOrder, int randomLevel);
  void SendRateUsViewedEvent(const std::string& levelType, int levelOrder, int randomLevel, bool action);
  void SendAdBreakEvent(int levelOrder, int randomLevel, AnalyticsLevelType levelType);

 private:
  void AddCoinsAndTiles(AnalyticsParams& params, const LevelEventData& level) const;

  AnalyticsWrapper& _analytics;
  UserDataProvider& _user;
  const IConfigsProvider& _configs;
};

}  // namespace Tilvane
