/*
 * Checks that features stay closed up to a configured level, open with the next one and don't
 * close again. The first test asks the services directly: a table pairs the last level without a
 * feature with a question to its service, and a loop moves the user across that border and then
 * past the end of the sequence. The second plays through the menu and level screens around the
 * last level. Both change the config after the player has been built, so the services have to
 * notice values that change while the game runs.
 */
#include <gmock/gmock.h>

#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"
#include "Features/Meta/ChestQuest/ChestQuestSettings.h"
#include "Features/Meta/GenericGameModes/GenericGameModesDataProvider.h"
#include "Features/Meta/League/LeagueSettings.h"
#include "Features/Meta/Race/RaceConfigDataProvider.h"
#include "Features/Meta/Rewards/RewardProcessorProvider.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Modes/Events/EventsSettings.h"
#include "Features/Modes/PictureLevels/PictureLevelService.h"
#include "Support/LiveConfigs.h"
#include "Support/RegularPlayer.h"

// Features that open after a level. Past the last level of the sequence, any level may come again.
namespace Tilvane {
namespace {

TEST(UnlockingTest, AFeatureOpensAfterItsLevelAndStaysOpen) {
  Player player({.hasStreakAndChestQuest = true, .configure = [](Config::RemoteConfigs& config) {
                   config.currencyData.enabled = false;  // coins open the shop at once
                   config.genericGameModesData.activeModeName = "Picture";
                 }});
  Config::RemoteConfigs& config = LiveConfigs(player);
  config.eventsConfig.enabled = true;
  // The number is the last level at which the feature must still be closed. It is copied when the
  // table is built, while the question goes to the service anew on each call.
  const struct {
    const char* name;
    int lastLevelWithout;
    std::function<bool()> isOpen;
  } features[] = {
      {"chest quest", config.chestQuestData.activateAfterLevel,
       [&] { return player.Get<ChestQuestSettings>().IsEnabled(); }},
      {"picture levels", config.pictureLevelsData.activateAfterLevel,
       [&] { return player.Get<PictureLevelService>().PictureModeActive(); }},
      {"extra mode", config.pictureLevelsData.activateAfterLevel,
       [&] {
         return player.Get<GenericGameModesDataProvider>().GetGenericFeatureData().isGenericFeatureActive;
       }},
      {"category hints as rewards", config.application.categoryHintActivateAfterLevel,
       [&] { return player.Get<RewardBoosterStatusProvider>().IsCategoryHintAvailable(); }},
      {"league", config.leagueData.activateAfterLevel,
       [&] { return player.Get<ILeagueSettings>().IsAvailable(); }},
      {"events", config.eventsConfig.availableAfterLevel,
       [&] { return player.Get<EventsSettings>().IsEnabledAndAvailable(); }},
      {"daily puzzles", 1, [&] { return player.Get<DailyChallengeManager>().IsDailyAvailable(); }},
      {"race", config.raceDataRemake.minLevelProgressToStart - 1,
       [&] { return player.Get<RaceConfigDataProvider>().IsRaceEnabled(); }},
      {"shop", config.shopData.minLevel,
       [&] { return IsUsable(player.Get<FeatureStatusProvider>().GetFeatureStatus(FeatureType::Shop)); }},
  };
  UserDataProvider& user = player.Get<UserDataProvider>();
  const int levels = player.Get<ILevelsConverterHandler>().LevelsCount();
  for (const auto& [name, lastLevelWithout, isOpen] : features) {
    SCOPED_TRACE(name);
    user.UpdateLevelId(lastLevelWithout);
    EXPECT_FALSE(isOpen());
    // Without an argument the call moves the user on by one level.
    user.UpdateLevelId();
    EXPECT_TRUE(isOpen());

    user.UpdateLevelId(levels);
    user.UpdateLevelId();
    ASSERT_TRUE(user.IsRandomLevel());
    // Counted instead of expected one by one, so a failure prints one number and not a message per
    // level.
    int closed = 0;
    for (int drawn = 1; drawn <= levels; ++drawn) {
      // Only the drawn level changes, while the user stays past the end. A feature that compared
      // its threshold with the drawn level would close again here for small values such as 1.
      user.UserData().levelIdInMap = drawn;
      if (!isOpen()) ++closed;
    }
    EXPECT_EQ(closed, 0) << "of the levels that may be drawn";
  }
}

// The features open with the last level, so every level that can be drawn afterwards comes before that.
TEST(UnlockingTest, APlayerPastTheLastLevelKeepsQuestKeysPictureLevelsAndCategoryHint) {
  RegularPlayer player({.configure = [](Config::RemoteConfigs& config) {
    config.streakData.enabled = config.eventsConfig.enabled = config.dailyData.enabled = false;
    config.chestQuestData.activateAfterLevel = 4;
    config.chestQuestData.keys = 8;
    config.chestQuestData.levelCounter = 4;
  }});
  player.TapWhenReady("ChestQuestStartPopup/mainButton");
  player.TapWhenReady("ChestQuestPopup/closeButton");

  const int levels = player.Get<ILevelsConverterHandler>().LevelsCount();
  Config::RemoteConfigs& config = LiveConfigs(player);
  config.chestQuestData.activateAfterLevel = config.pictureLevelsData.activateAfterLevel =
      config.application.categoryHintActivateAfterLevel = levels - 1;
  player.User().UserData().pictureLevelsData.requiredPictureLevelStartPopUp = false;
  player.User().UpdateLevelId(levels);
  // Plays the last level of the sequence and then two past it. The level number has to go on
  // rising by one with each win, even when the level itself is a drawn one.
  for (int level = levels; level < levels + 3; ++level) {
    SCOPED_TRACE(level);
    ASSERT_EQ(player.User().LevelNum(), level);
    player.GoToMenu();
    EXPECT_TRUE(player.Find("ChestQuestWidgetButton"));
    EXPECT_TRUE(player.Find("PictureLevelWidgetButton/active"));
    player.OpenLevel();
    player.Wait(2);
    player.ReadTutorials();
    EXPECT_TRUE(player.Find("ChestQuestKey"));
    EXPECT_TRUE(player.Find("CategoryHint"));
    player.Win();
    player.Wait(2);
  }
}

}  // namespace
}  // namespace Tilvane
