/*
 * Builds the events for items that the player uses or collects. Both methods assemble their own
 * parameters and hand them to SendWithCoins, which appends the free and paid balances and passes
 * the result to the wrapper. The balances are read from the user data at that moment, so whether
 * an event is sent before or after a change of the balance alters what it reports.
 */
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

using namespace AnalyticsConstants;

void InLevelAnalyticsSender::SendBoosterUsedEvent(const ItemUsedData& item) {
  // Leaves coinsReportedLater at 0, so the balance goes out unadjusted.
  SendWithCoins("g_item_used", {{LevelTypeKey, ToAnalytics(item.levelType)},
                                {LevelIdKey, item.levelId},
                                {LevelNumKey, item.levelNumber},
                                {RandomLevelKey, item.randomLevelNumber > 0},
                                {LevelStatusKey, item.levelStatus},
                                {LocaleNameKey, LocalizationGlobal::CurrentLocaleUpper()},
                                {ItemNameKey, item.type},
                                {IsFreeKey, item.isFree},
                                {"item_diff", item.spentCount}});
}

void InLevelAnalyticsSender::SendGetBooster(const ItemCollectedData& item) {
  // Picture levels keep a random flag of their own in the user data.
  const bool isRandomLevel = item.levelType == LevelType::Picture
                                 ? _user.UserData().pictureLevelsData.isRandomLevel
                                 : _user.IsRandomLevel();
  AnalyticsParams params{
      {IsFreeKey, item.isFree},     {PlacementKey, item.placement},  {CollectedTypeKey, item.collectedType},
      {LevelNumKey, item.levelNum}, {RandomLevelKey, isRandomLevel},
  };
  // With an addedCount of 0 the item's name is left out too, not just the amounts.
  params.AddIf(
      item.addedCount > 0,
      {{"item_amount", item.currentCount}, {"item_diff", item.addedCount}, {ItemNameKey, item.itemName}});
  params.AddText(LevelTypeKey, item.levelTypeString);
  SendWithCoins("g_item_collected", std::move(params), item.coinsReportedLater);
}

void InLevelAnalyticsSender::SendWithCoins(const std::string& eventName, AnalyticsParams params,
                                           int coinsReportedLater) {
  const Record::UserResource& coins = _user.UserData().currencyData.balance;
  // With 150 free coins and 50 reported later, the event says 100. Paid coins are never reduced.
  _analytics.SendEvent(eventName, params.Add({{FreeCoins, coins.BalanceFree() - coinsReportedLater},
                                              {PaidCoins, coins.BalancePaid()}}));
}

}  // namespace Tilvane
