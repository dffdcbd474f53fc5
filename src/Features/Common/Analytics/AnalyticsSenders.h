#pragma once

#include "Features/Common/Analytics/AnalyticsWrapper.h"

// The senders that have one or two events each. They are plain structs and need no registration.
namespace Tilvane {

struct LoginAnalyticsSender {
  AnalyticsWrapper& analytics;

  void SendAppLoginEvent(int userId, const std::string& localeName, const std::string& environment,
                         int abTest, const std::string& segmentTitle) const;
  void SendLocalNotificationOpenEvent(int userId) const;
};

struct TutorialAnalyticsSender {
  AnalyticsWrapper& analytics;

  void SendTutorialEvent(int levelOrder, const std::string& placement, int randomLevel, int stepOrder,
                         const std::string& tutorialType, int secCount) const;
};

struct ForceUpdateAnalyticsSender {
  AnalyticsWrapper& analytics;

  void SendForceUpdateShown(int levelOrder, int randomLevelNumber) const;
};

struct AdAnalyticsData {
  std::string adsFailedEventName;
  std::string placementName;
  std::string levelOrder;  // a text, unlike the level number of every other event
  std::string levelId;
  std::string levelType;
  std::string failReason;
};

struct AdsAnalyticsSender {
  AnalyticsWrapper& analytics;

  void SendShowAdsFailed(const AdAnalyticsData& data) const;
};

}  // namespace Tilvane
