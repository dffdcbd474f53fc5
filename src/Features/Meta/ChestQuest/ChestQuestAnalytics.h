/*
 * Declares the quest's analytics, which keep no data of their own: each call builds its event from
 * the arguments and the user's level number where needed. The three services are held by reference
 * and must outlive the object.
 */
#pragma once

#include <string>

#include "Features/Common/Analytics/PopupAnalytics.h"
#include "Features/Meta/ChestQuest/ChestQuestData.h"

namespace Tilvane {

class AnalyticsWrapper;
class InLevelAnalyticsSender;
class UserDataProvider;

namespace ChestQuestAnalyticsConstants {
inline constexpr const char* StartPopup = "chest_quest_start";
inline constexpr const char* LosePopup = "chest_quest_lose";
inline constexpr const char* QuestPopup = "chest_quest";
}  // namespace ChestQuestAnalyticsConstants

class ChestQuestAnalytics {
 public:
  ChestQuestAnalytics(AnalyticsWrapper& analytics, InLevelAnalyticsSender& items, UserDataProvider& user)
      : _analytics(analytics), _items(items), _user(user) {}

  // For PopupService, which sends the show and action events.
  PopupEvent PopupEventOf(std::string popupName, bool isAutoOpen) const;

  void SendLiveopsStart(const ChestQuestScheduleItem& quest);
  // `startSeen` is when the player saw the start popup, so the reported seconds count from there
  // and not from the quest's start date.
  void SendLiveopsFinish(const ChestQuestScheduleItem& quest, bool isWon, const Velmora::DateTime& startSeen,
                         int keys, int hints);
  void SendChestItem(std::string itemName, int itemAmount, int addedCount);

 private:
  AnalyticsWrapper& _analytics;
  InLevelAnalyticsSender& _items;
  UserDataProvider& _user;
};

}  // namespace Tilvane
