/*
 * Declares the tracker that race code calls to report its analytics. Callers hand it a race
 * container or plain values, and it reads the rest from the user's data, the race settings, the
 * race record and the coin balance before it calls one of the grouped senders. As those sources
 * are read during the call, the order of calls against resets and grants decides what is reported.
 */
#pragma once

#include "Features/Common/Widgets/PlayerClickType.h"
#include "Features/Meta/Race/RaceContainers.h"

namespace Tilvane {

// Only references to these types appear below, so declarations are enough and their headers stay
// out of the files that include this one.
class CurrencyService;
class InLevelAnalyticsSender;
class RaceConfigDataProvider;
class UIAnalyticsSender;
class UserDataProvider;
struct RaceAnalyticsSender;
struct RaceEventDataProvider;
struct TutorialAnalyticsSender;

// Turns the moments of a race into analytics events. Keeps no state.
class RaceAnalyticsTracker {
 public:
  struct Senders {
    UIAnalyticsSender& screens;
    TutorialAnalyticsSender& tutorials;
    RaceAnalyticsSender& race;
    InLevelAnalyticsSender& items;
  };

  RaceAnalyticsTracker(Senders& senders, UserDataProvider& user, const RaceConfigDataProvider& config,
                       const RaceEventDataProvider& data, CurrencyService& coins)
      : _senders(senders), _user(user), _config(config), _data(data), _coins(coins) {}

  void SendLiveopsStart(const Velmora::DateTime& raceStartTime, const Velmora::DateTime& raceEndTime);
  void SendLiveopsFinish(const RaceDataContainerRemake& container, const Velmora::DateTime& raceStartTime,
                         const Velmora::DateTime& raceEndTime);
  void SendRaceFinishEvent(const RaceDataContainerRemake& container);         // before the record is reset
  void SendRaceItemCollected(const RewardData& reward, LevelType levelType);  // after it was granted

  void SendPopupShowEvent(const std::string& popupName, const std::string& placement, bool isAutoOpen,
                          int levelNum, AnalyticsLevelType analyticsLevelType);
  void SendPopupActionEvent(const std::string& popupName, const std::string& placement,
                            PlayerClickType playerClickType, int levelNum,
                            AnalyticsLevelType analyticsLevelType);
  void SendScreenShowEvent(const std::string& placement);
  void SendScreenActionEvent(PlayerClickType playerClickType);
  void SendTutorialStepEvent(int stepOrder, int secCount, int levelNum);

 private:
  // The defaults are also the answer for a reward type that StockOf does not know.
  struct Stock {
    std::string itemName;
    int count = 0;
  };
  Stock StockOf(RewardType type) const;

  // Held by reference like the services below, so the bundle itself must outlive the tracker, not
  // just the senders in it.
  Senders& _senders;
  UserDataProvider& _user;
  const RaceConfigDataProvider& _config;
  const RaceEventDataProvider& _data;
  CurrencyService& _coins;
};

}  // namespace Tilvane
