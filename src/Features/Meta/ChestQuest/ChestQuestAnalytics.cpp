/*
 * Turns the quest's milestones into analytics events. The data provider reports a start, and the
 * service reports a finish and the contents of an opened chest. Start and finish go to the general
 * analytics, chest items to the sender for boosters, while a popup is only described here.
 */
#include "Features/Meta/ChestQuest/ChestQuestAnalytics.h"

#include <algorithm>

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using namespace AnalyticConstants;

namespace {

// Start and finish both use this, so their events carry the same id: a title of "spring" gives
// "chest_quest_spring".
std::string IdOf(const ChestQuestScheduleItem& quest) { return "chest_quest_" + quest.idTitle; }
double Seconds(Velmora::Ticks time) { return std::chrono::duration<double>(time).count(); }

}  // namespace

PopupEvent ChestQuestAnalytics::PopupEventOf(std::string popupName, bool isAutoOpen) const {
  return {.name = std::move(popupName),
          .placement = AnalyticsConstants::MainKey,
          .type = isAutoOpen ? AnalyticsConstants::AutoKey : AnalyticsConstants::ActionClickKey,
          .levelNum = _user.LevelNum()};
}

void ChestQuestAnalytics::SendLiveopsStart(const ChestQuestScheduleItem& quest) {
  _analytics.SendEvent(EventLiveopsStart,
                       {{ParameterLiveopsID, IdOf(quest)},
                        {ParameterStartDate, Velmora::ToAnalyticsString(quest.startDate, false)},
                        {ParameterEndDate, Velmora::ToAnalyticsString(quest.endDate, false)},
                        {ParameterPlacement, AnalyticsConstants::MainKey}});
}

void ChestQuestAnalytics::SendLiveopsFinish(const ChestQuestScheduleItem& quest, bool isWon,
                                            const Velmora::DateTime& startSeen, int keys, int hints) {
  // Read once, so that the time spent and the time left refer to the same moment.
  const Velmora::DateTime now = Velmora::DateTimeWrapper::Now();
  AnalyticsParams params{{ParameterLiveopsID, IdOf(quest)},
                         {ParameterResult, isWon ? ResultWin : ResultLose},
                         {ParameterSecCount, Seconds(now - startSeen)},
                         {ParameterHintAmount, hints}};
  // Only a win has time left. The last level may be won after the quest's end, which counts as 0
  // and not as a negative time.
  params.AddIf(isWon, {{ParameterTimeLeft, std::max(Seconds(quest.endDate - now), 0.0)}});
  _analytics.SendEvent(EventLiveopsFinish, params.Add(ParameterLiveopsKeys, keys));
}

// `itemAmount` is sent as it comes. The caller decides whether it already includes `addedCount`.
void ChestQuestAnalytics::SendChestItem(std::string itemName, int itemAmount, int addedCount) {
  _items.SendGetBooster({.collectedType = "chest",
                         .currentCount = itemAmount,
                         .addedCount = addedCount,
                         .levelNum = _user.GetLevelNumberByType(LevelType::Default),
                         .placement = "chest_result",
                         .itemName = std::move(itemName)});
}

}  // namespace Tilvane
