/*
 * Checks which extra mode the menu offers for a given configuration and level, and that the number
 * of hearts stays within its limits.
 */
#include <gmock/gmock.h>

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/GenericGameModes/GenericGameModesDataProvider.h"
#include "Support/ConsoleLines.h"
#include "Support/LiveConfigs.h"

namespace Tilvane {
namespace {

TEST(GenericGameModesTest, TheConfigurationChoosesTheExtraMode) {
  Player player;
  // Taken by reference, so each change below reaches the running player.
  auto& configs = LiveConfigs(player);
  // Sums up the offer in one string. Case does not matter in a mode's name and a number works too:
  // "2" gives the pictures, which are locked at level 14 and open at 15.
  const auto offered = [&](const std::string& mode, int level) -> std::string {
    configs.genericGameModesData.activeModeName = mode;
    player.Get<UserDataProvider>().UpdateLevelId(level);
    const auto data = player.Get<GenericGameModesDataProvider>().GetGenericFeatureData();
    if (!data.isGenericFeatureEnabled) return "hidden";
    return data.genericButtonLabel + (data.isGenericFeatureActive ? "" : ", locked");
  };
  EXPECT_EQ(offered("trivia", 1), "Trivia");
  EXPECT_EQ(offered("Picture", 14), "Pictures, locked");
  EXPECT_EQ(offered("2", 15), "Pictures");

  ConsoleLines console;
  EXPECT_EQ(offered("Chess", 15), "hidden");
  EXPECT_THAT(console.Take(), testing::HasSubstr("Unknown generic mode type: None"));

  // The first list hides the picture mode, the second hides the trivia mode as well.
  configs.pictureLevelsData.locale = {"DE"};
  EXPECT_EQ(offered("Picture", 15), "hidden");
  configs.genericGameModesData.locale = {"DE"};
  EXPECT_EQ(offered("Trivia", 15), "hidden");
}

TEST(GenericGameModesTest, AServerCantAskForMoreHeartsThanFitOrForNone) {
  Player player;
  // Values are held between 1 and 9, so -1 becomes 1, 5 stays and 65535 becomes 9.
  for (const auto& [configured, hearts] : {std::pair{-1, 1}, {0, 1}, {5, 5}, {65535, 9}}) {
    LiveConfigs(player).triviaModeData.healthAmount = configured;
    EXPECT_EQ(player.Get<GenericGameModesDataProvider>().TriviaHealthAmount(), hearts);
  }
}

}  // namespace
}  // namespace Tilvane
