/*
 * Turns two of the store's signals into analytics events, one when a purchase is tried and one
 * when its item is opened. Both go through Send, which joins the payload with the player's level
 * numbers as they stand at that moment. Nothing is reported before Initialize has subscribed.
 */
#include "Features/Economy/Purchases/InAppPurchasesAnalyticsSender.h"

#include "Engine/Core/Saturate.h"
#include "Features/Common/Analytics/AnalyticsWrapper.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/TriviaLevelProgress.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

void InAppPurchasesAnalyticsSender::Initialize() {
  _tried = _store.FiredTryPurchase.Subscribe([this](const auto& payload) { Send("iap_buy_click", payload); });
  _granted = _store.FiredStoreItemOpened.Subscribe([this](const auto& payload) {
    // A std::exception from building or sending this event is logged here, so it doesn't pass into
    // the store code that fired the signal.
    try {
      Send("iap_buy_complete", payload);
    } catch (const std::exception& error) {
      Logger().Error("InAppPurchasesAnalytics SendInAppBuy error {0}", error.what());
    }
  });
}

void InAppPurchasesAnalyticsSender::Send(const std::string& name,
                                         const Velmora::InAppPurchasePayload& payload) const {
  using namespace AnalyticsConstants;
  // The trivia level is an index, so 1 is added for the report: index 0 is sent as level 1.
  _analytics.SendEvent(name, {{"section_type", "Cell"},
                              {"content_id", payload.productId},
                              {ItemNameKey, payload.itemName},
                              {"item_diff", payload.itemCount},
                              {LevelNumKey, _user.LevelNum()},
                              {"level_num_trivia", Engine::AddSaturated(_trivia.CurrentLevelIndex(), 1)},
                              {RandomLevelKey, _user.RandomLevelNum() > 0},
                              {"level_num_picture", _user.UserData().pictureLevelsData.levelId}});
}

}  // namespace Tilvane
