#pragma once

#include "Features/Common/Analytics/LevelAnalyticsData.h"
#include "Features/Common/Analytics/PopupAnalytics.h"
#include "Features/Meta/Streak/StreakData.h"

namespace Tilvane {

class InLevelAnalyticsSender;
class StreakService;
class UserDataProvider;

// What the analytics events say about the streak.
class StreakAnalyticsTracker {
 public:
  StreakAnalyticsTracker(InLevelAnalyticsSender& items, UserDataProvider& user, const StreakService& streak)
      : _items(items), _user(user), _streak(streak) {}

  // For the events of levels. A won level's finish event tells the streak as it was before the win.
  StreakAnalyticsDto Describe() const;

  // For PopupService, which sends the show and action events.
  PopupEvent TutorialEvent() const;
  PopupEvent PopupEventOf(const StreakPopupArgs& args) const;

  void SendMilestoneReward(int addedAmount, int totalBalance);

 private:
  InLevelAnalyticsSender& _items;
  UserDataProvider& _user;
  const StreakService& _streak;
};

}  // namespace Tilvane
