#include <gmock/gmock.h>

#include "Engine/Core/Files.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Support/Player.h"

namespace Tilvane {
namespace {

TEST(SavingTest, ASecondGameOnTheSameFolderSaysThatOneIsRunning) {
  Player player;
  const auto openAnother = [&] {
    const Game game({player.Setup().assets, player.DataFolder()}, Engine::CanvasFit(540, 1170));
  };
  EXPECT_THAT(openAnother, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("already running")));
  player.Kill();
  EXPECT_NO_THROW(openAnother());
}

TEST(SavingTest, AnEmptyRecordDoesNotReplaceThePlayersProgress) {
  Player player;
  player.Get<UserDataProvider>().UpdateLevelId(12);
  player.Launch();
  player.Get<UserDataProvider>().Save();
  player.Quit();
  Engine::WriteFile(player.DataFolder() / "user_data.sav", "{}");
  player.Launch();
  EXPECT_EQ(player.Get<UserDataProvider>().LevelNum(), 12);
}

}  // namespace
}  // namespace Tilvane
