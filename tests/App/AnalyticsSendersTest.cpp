/*
 * Pins down the text of analytics events: which parameters appear, in what order, and which are
 * left out when they do not apply. The fixture builds a whole player with a known coin balance and
 * a sample level; a test sends an event through a sender fetched from that player and compares the
 * newest recorded event, rendered as a string. Mostly the full string is compared, so adding,
 * renaming or moving a parameter changes the expected text here. The last test works on the
 * wrapper beneath the senders, with a second recorder installed, and changes the configuration
 * while the game runs.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Support/LiveConfigs.h"

namespace Tilvane {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

class AnalyticsSendersTest : public testing::Test {
 protected:
  AnalyticsSendersTest() {
    // The balance is emptied first, so what a new player starts with does not count. The level
    // events then report 30 + 12 = 42 as one sum, while the booster event reports both parts.
    auto& coins = player.Get<UserDataProvider>().UserData().currencyData.balance;
    coins = {};
    coins.AddFree(30);
    coins.AddPaid(12);
  }

  // Reads the newest event alone, so it needs at least one recorded event, and it must be called
  // right after the send under test.
  std::string Last() { return player.Events().all.back().params.ToString(); }

  Player player;
  // The level type is not set here; a level left like this is reported as 'standard'.
  LevelEventData level{.placement = "main",
                       .levelStatus = "new",
                       .levelId = "id",
                       .levelNum = 5,
                       .hintsAmount = 3,
                       .levelAttempt = 1,
                       .seedNum = 2,
                       .size = "6x4",
                       .categories = 4,
                       .categoriesAvailable = 4};
};

TEST_F(AnalyticsSendersTest, TheStartOfADailyLevelHasItsOptionalParametersInOrder) {
  level.levelType = AnalyticsLevelType::daily;
  // Stage numbers count from zero in the data and from one in the event: 0 is sent as
  // daily_stage_num=1.
  level.stage = {.dailyStageNum = 0, .dailyThemeName = "may"};
  level.isLeagueActive = true;
  level.leagueName = "Leaf";
  level.doubleSidedTileCountOnLevel = 2;
  // Unlike absent optional parameters, these values of -1 are written out as they are.
  level.streak = {"inactive", -1, -1, -1};
  player.Get<LevelAnalyticsSender>().SendStartLevelEvent({level});
  EXPECT_EQ(
      Last(),
      "level_type='daily' level_status='new' level_id='id' level_num=5 random_level=false hints_amount=3 "
      "placement='main' level_attempt_num=1 seed_num=2 locale_name='EN' difficulty='6x4' categories=4 "
      "categories_available=4 time_left=-1 daily_stage_num=1 daily_theme_name='may' league_name='Leaf' "
      "league_stars=0 coins_amount=42 double_tiles_amount=2 picture_level=false text_level=false "
      "streak_status='inactive' streak_days=-1 streak_hours_left=-1 streak_milestone=-1");
}

TEST_F(AnalyticsSendersTest, OnlyAStandardLevelReportsItsChestKeys) {
  // The cipher type becomes part of the parameter names: "Blanks" gives hints_blanks_use and
  // hints_blanks_amount. The quest's id travels as liveops_id.
  FinishLevelData finish{.level = level,
                         .result = "win",
                         .localeName = "DE",
                         .isChestQuestActive = true,
                         .chestQuestId = "quest",
                         .chestQuestKeys = 2,
                         .isCipherLevel = true,
                         .cipherType = "Blanks",
                         .hintsCipherUse = 1,
                         .hintsCipherAmount = 4};
  player.Get<LevelAnalyticsSender>().SendFinishLevelEvent(finish);
  EXPECT_EQ(
      Last(),
      "level_type='standard' level_status='new' level_num=5 random_level=false level_id='id' hints_use=0 "
      "sec_count=0 placement='main' result='win' reason='' ads_removed=false locale_name='DE' "
      "hints_amount=3 level_attempt_num=1 seed_num=2 difficulty='6x4' categories=4 categories_available=4 "
      "liveops_id='quest' liveops_keys=2 hints_blanks_use=1 hints_blanks_amount=4 coins_amount=42 "
      "picture_level=false text_level=false");

  // The chest quest is still set in this data, yet a liveops level reports its own event:
  // liveops_id is now 'kites', and phase 0 and stage 1 become 1 and 2. The expected piece has no
  // gap between stage_num and hints_blanks_use, which shows that liveops_keys is not written
  // there.
  finish.level.levelType = AnalyticsLevelType::liveops;
  finish.level.stage = {.eventId = "kites", .eventPhaseNum = 0, .eventStageNum = 1};
  finish.timeLeft = 2.5f;
  player.Get<LevelAnalyticsSender>().SendFinishLevelEvent(finish);
  EXPECT_THAT(Last(), HasSubstr("time_left=2.5 liveops_id='kites' phase_num=1 stage_num=2 hints_blanks_use"));
}

TEST_F(AnalyticsSendersTest, ItemsAndPopupsLeaveOutWhatDoesNotApply) {
  player.Get<InLevelAnalyticsSender>().SendGetBooster(
      {.collectedType = "shop", .levelNum = 5, .placement = "main"});
  EXPECT_EQ(Last(),
            "is_free=true placement='main' item_source='shop' level_num=5 random_level=false "
            "free_coins=30 paid_coins=12");

  auto& ui = player.Get<UIAnalyticsSender>();
  const PopupEvent popup{
      .name = "pause", .placement = "game", .levelType = AnalyticsLevelType::daily, .levelNum = 5};
  ui.SendPopupShowEvent(popup);
  EXPECT_EQ(Last(), "popup_name='pause' placement='game' popup_type='auto' level_type='daily' level_num=5");
  // The same popup data gives a shorter event for an action: the popup type and the level number
  // are dropped, although levelNum is set.
  ui.SendPopupActionEvent(popup, "close");
  EXPECT_EQ(Last(), "popup_name='pause' placement='game' action='close' level_type='daily'");

  // An additional parameter with a known name replaces the value in its usual place, so 'settings'
  // wins over 'main'; an unknown one such as "extra" goes to the end.
  ui.SendScreenActionEvent({.name = "language",
                            .placement = "main",
                            .language = GameLanguage::German,
                            .additionalParameters = {{"extra", 1}, {"placement", "settings"}}},
                           "apply");
  EXPECT_EQ(Last(), "screen_name='language' placement='settings' action='apply' locale_name='DE' extra=1");
}

// A second recorder that presents itself as Appsflyer, so that its events can be told apart from
// those in player.Events().
struct Appsflyer : RecordedEvents {
  Appsflyer() : RecordedEvents(Velmora::AnalyticsType::Appsflyer) {}
};

TEST(AnalyticsWrapperTest, TheConfigurationSwitchesAppsflyerOffAndExcludesEvents) {
  for (const bool isOn : {false, true}) {
    // Declared before the player, and therefore destroyed after it, because the player's container
    // works with this very object.
    Appsflyer appsflyer;
    Player player(
        {.configure =
             [&](Config::RemoteConfigs& configs) {
               configs.appsflyer.isEnabled = isOn;
               // The lowercase "appsflyer" in this list does not hold the event back: with the
               // switch on, that recorder still gets it once, while the player's own recorder gets
               // nothing.
               configs.analyticsEventFilterData.excludedEvents = {
                   {{"excluded"}, {"InHouse", "appsflyer", ""}}};
             },
         .install =
             [&](auto& builder) { builder.Instance(appsflyer).template As<Velmora::IAnalyticsElement>(); }});
    player.Get<AnalyticsWrapper>().SendEvent("excluded", {});
    EXPECT_EQ(appsflyer.Of("excluded").size(), isOn ? 1u : 0u);
    EXPECT_THAT(player.Events().Names(), Not(Contains("excluded")));

    // The list is emptied in the running game and the change is announced; the same event, sent
    // again, now has to arrive.
    LiveConfigs(player).analyticsEventFilterData.excludedEvents.clear();
    player.Get<IConfigsProvider>().ContentUpdated();
    player.Get<AnalyticsWrapper>().SendEvent("excluded", {});
    EXPECT_THAT(player.Events().Names(), Contains("excluded"));
  }
}

}  // namespace
}  // namespace Tilvane
