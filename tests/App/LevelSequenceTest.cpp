/*
 * Checks which of two level sequences is played and when the player may switch, using level 5 as
 * the probe: it is 6x4 in one and 7x5 in the other. Level, language, appearance and a remote
 * switch all have a say. The second test covers the popup that announces the choice.
 */
#include <gtest/gtest.h>

#include "Features/Meta/LevelSequence/LevelSequence.h"
#include "Support/LiveConfigs.h"
#include "Support/MenuPlayer.h"

namespace Tilvane {
namespace {

TEST(LevelSequenceTest, TheLargerBoardIsPlayedWhileTheChoiceIsAvailable) {
  MenuPlayer player;
  // Both lambdas ask for the service at each call, so no reference is held across the Launch
  // below.
  const auto choice = [&]() -> auto& { return player.Get<ILevelsChangeService>(); };
  const auto size = [&] { return player.Get<ILevelsConverterHandler>().GetLevelSize(5); };
  EXPECT_FALSE(choice().IsButtonAvailable(1));
  EXPECT_TRUE(choice().IsButtonAvailable(2));
  EXPECT_EQ(size(), "6x4");
  EXPECT_TRUE(choice().ChangeLevels(true));
  EXPECT_EQ(size(), "7x5");

  player.Get<ILocalizationService>().TrySetLanguage(GameLanguage::French);
  EXPECT_FALSE(choice().IsButtonAvailable(5));
  EXPECT_FALSE(choice().ChangeLevels(false));
  EXPECT_EQ(size(), "6x4");
  // The larger board opens below without another ChangeLevels, so the stay in French suspended the
  // choice but didn't erase it.
  player.Get<ILocalizationService>().TrySetLanguage(GameLanguage::English);

  player.User().UpdateLevelId(5);
  player.Launch();
  player.Settle();
  EXPECT_FALSE(player.Find("LevelChangePopup"));  // this player was new when the choice came
  player.Tap("play");
  EXPECT_TRUE(player.WaitFor("Game_7x5"));

  AppearanceType& appearance = player.Get<DeviceDataProvider>().DeviceData().appearanceData.currentAppearance;
  appearance = {};
  EXPECT_FALSE(choice().IsAlternative());
  appearance = AppearanceType::Redesign;
  EXPECT_TRUE(choice().IsAlternative());

  LiveConfigs(player).contentData.enableSwitchingToAlternative = false;
  EXPECT_FALSE(choice().IsAlternative());
}

TEST(LevelSequenceTest, APlayerFromBeforeTheChoiceIsToldOnce) {
  MenuPlayer player;
  player.User().UpdateLevelId(3);
  auto& device = player.Get<DeviceDataProvider>();
  // The emptied record is saved, so that the next launch finds it.
  device.DeviceData().levelSequenceData = {};
  device.Save();
  // Nothing is reset between the two launches, so the second shows that the telling is remembered.
  for (const bool isTold : {true, false}) {
    player.Launch();
    player.Settle();
    EXPECT_EQ(player.Find("LevelChangePopup") != nullptr, isTold);
  }
}

}  // namespace
}  // namespace Tilvane
