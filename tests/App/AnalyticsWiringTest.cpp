/*
 * Checks that analytics is connected to the rest of the game: segments to won levels and elapsed
 * time, the configuration's hash to the in-house initializer, purchases to their events, and the
 * log to developer builds. Most tests drive a running player by moves, taps and skipped time and
 * then look at the recorded events. The hash test needs no player, because it joins the bridge to
 * two small fakes and raises the provider's notifications by hand.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Features/Common/Analytics/AnalyticsConfigHashBridge.h"
#include "Features/Common/Analytics/AnalyticsWrapper.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/TriviaLevelProgress.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"
#include "Support/MenuPlayer.h"

namespace Tilvane {

namespace {

using testing::ElementsAre;

// Keeps the hash from each ConfigureParams call in order, so a repeated or superfluous call shows
// up as an extra entry.
struct InHouse : Velmora::IInHouseAnalyticsInitializer {
  void Initialize(const Velmora::BaseParams&) override {}
  void ConfigureParams(const Velmora::RuntimeParams& params) override { hashes.push_back(params.configHash); }
  std::vector<std::string> hashes;
};

TEST(AnalyticsWiringTest, WonLevelsAssignASegmentAtTheStartOrInTheMenu) {
  const auto configure = [](Config::RemoteConfigs& configs) {
    configs.segmentationData.enabled = true;
    configs.segmentationData.locale = {"EN"};
    configs.segmentationData.timeTillSegmentLockInHours = 72;
    configs.segmentationData.timeTillSegmentUpdateInHours = 96;
    // One completed level puts the player into 'lively'. Its reported range, 0 to 20, runs from
    // its own number to that of the next entry.
    configs.segmentationData.segmentationInfoList = {{"calm", -1}, {"lively", 0}, {"keen", 20}};
  };
  for (const bool isRestarted : {true, false}) {
    SCOPED_TRACE(isRestarted);
    LevelPlayer player(1, PlayerSetup{.configure = configure});
    // The condition itself plays: each check makes a move until none is left, and it holds once
    // the win has also raised the level number to 2.
    ASSERT_TRUE(player.WaitUntil([&] { return !player.PlayMove() && player.User().LevelNum() == 2; }, 60));
    player.Wait(4);
    EXPECT_THAT(player.Events().Of("g_activity_seg_assign"), testing::IsEmpty());

    // 73 hours are past the 72 of the lock but short of the 96 of the update. Before this jump no
    // segment may have been assigned.
    player.SkipTime(std::chrono::hours(73));
    if (isRestarted) {
      player.LaunchToMenu();
    } else {
      player.Get<ChangeRootStateNotifier>().RequestMainMenu();
    }
    player.Wait(2);
    EXPECT_THAT(
        player.Events().Of("g_activity_seg_assign"),
        ElementsAre("segment_id='lively' segment_window_hours=72 level_range_min=0 level_range_max=20 "
                    "level_num=2 completed_level_since_segment_update=1"));
  }
}

TEST(AnalyticsWiringTest, TheConfigurationsHashIsPassedOnAfterLoadingAndAfterASuccessfulFetch) {
  struct Configs : IConfigsProvider {
    const Config::RemoteData& GetConfig() const override { return current; }
    Config::RemoteData current;
  } configs;
  InHouse inHouse;
  AnalyticsConfigHashBridge bridge(configs, inHouse);
  // Comes before the notifications, since the bridge has to be listening when they are raised.
  bridge.Initialize();
  configs.current.data.configHash = "cached";
  configs.ContentUpdated();
  // Neither the failed fetch nor the second content update may add an entry; the hash is still
  // "cached" at this point.
  configs.ConfigUpdated(ConfigUpdateResult::Error);
  configs.ContentUpdated();
  configs.current.data.configHash = "fetched";
  configs.ConfigUpdated(ConfigUpdateResult::Success);
  EXPECT_THAT(inHouse.hashes, ElementsAre("cached", "fetched"));
}

TEST(AnalyticsWiringTest, APurchaseReportsItsClickAndItsCompletionWithTheSameParameters) {
  struct RepeatedTriviaLevel : ITriviaLevelProgress {
    int TotalLevelProgress() const override { return 11; }
    // The index counts from zero and is reported as level_num_trivia=4. The total of 11 differs
    // from it so that a mix-up would show.
    int CurrentLevelIndex() const override { return 3; }
  } trivia;
  MenuPlayer player({.isOnline = true, .install = [&](auto& builder) {
                       builder.template Replace<ITriviaLevelProgress>(trivia);
                     }});
  auto& user = player.Get<UserDataProvider>();
  user.UserData().pictureLevelsData.levelId = 7;
  player.Tap("currencyButton");
  player.Wait(0.6);
  player.Tap("coins_550/buyButton");
  player.Wait(0.6);

  const std::string expected =
      "section_type='Cell' content_id='coins_550' item_name='coins' item_diff=550 level_num=" +
      std::to_string(user.LevelNum()) + " level_num_trivia=4 random_level=false level_num_picture=7";
  // A list with one element also demands that the event was sent exactly once.
  EXPECT_THAT(player.Events().Of("iap_buy_click"), ElementsAre(expected));
  EXPECT_THAT(player.Events().Of("iap_buy_complete"), ElementsAre(expected));
}

TEST(AnalyticsWiringTest, OnlyADeveloperBuildLogsEvents) {
  for (const bool isDeveloper : {false, true}) {
    Player player({.isDeveloper = isDeveloper});
    player.Wait(1);
    ConsoleLines console;
    player.Get<AnalyticsWrapper>().SendEvent("probe", {{"level_num", 48}}, Velmora::AnalyticsType::Firebase);
    // One comparison covers both directions: the line has to be there for a developer and has to
    // be absent otherwise. Other console output does not matter.
    EXPECT_EQ(console.Take().contains("[Analytics] probe (Firebase) level_num=48"), isDeveloper);
  }
}

}  // namespace

}  // namespace Tilvane
