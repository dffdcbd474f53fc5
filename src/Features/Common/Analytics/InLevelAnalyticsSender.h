#pragma once

#include "Features/Common/Analytics/AnalyticsWords.h"
#include "Features/Common/Analytics/AnalyticsWrapper.h"

namespace Tilvane {

class UserDataProvider;

struct ItemUsedData {
  std::string type;  // the item's name
  int levelNumber = 0;
  int randomLevelNumber = 0;
  std::string levelId;
  std::string levelStatus;
  AnalyticsLevelType levelType = AnalyticsLevelType::standard;
  bool isFree = false;
  int spentCount = 0;
};

struct ItemCollectedData {
  bool isFree = true;
  std::string collectedType;  // the item's source
  int currentCount = 0;
  int addedCount = 0;
  int levelNum = 0;
  std::string placement;
  std::string itemName;
  std::string levelTypeString;  // empty when the item doesn't come from a level
  LevelType levelType = LevelType::Default;
  int coinsReportedLater = 0;  // free ones, paid already, but the balance leaves them out
};

// The events for hints and coins that the player spends or receives. Both carry the coin balance at the time
// of the call.
class InLevelAnalyticsSender {
 public:
  InLevelAnalyticsSender(AnalyticsWrapper& analytics, UserDataProvider& user)
      : _analytics(analytics), _user(user) {}

  void SendBoosterUsedEvent(const ItemUsedData& item);
  void SendGetBooster(const ItemCollectedData& item);

 private:
  void SendWithCoins(const std::string& eventName, AnalyticsParams params, int coinsReportedLater = 0);

  AnalyticsWrapper& _analytics;
  UserDataProvider& _user;
};

}  // namespace Tilvane
