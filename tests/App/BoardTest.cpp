#include <gtest/gtest.h>

#include "Support/LevelPlayer.h"

namespace Tilvane {
namespace {

TEST(BoardTest, OneLevelLeadsToTheNext) {
  LevelPlayer player;
  player.Wait(LevelPlayer::UntilTilesAreThere);
  for (int level = 1; level <= 3; ++level) {
    ASSERT_EQ(player.User().LevelNum(), level);
    while (player.User().LevelNum() == level) {
      ASSERT_TRUE(player.PlayMove());
      player.Wait(0.3);
    }
    player.Wait(6);
  }
}

}  // namespace
}  // namespace Tilvane
