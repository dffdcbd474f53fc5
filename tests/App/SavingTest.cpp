#include <gmock/gmock.h>

#include "Engine/Core/Files.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Support/LevelPlayer.h"
#include "Support/UnreadableFile.h"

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

TEST(SavingTest, ThePlayerIsToldOnceThatSavingKeepsFailing) {
  LevelPlayer player(2);
  EXPECT_FALSE(player.Find("SaveNoticePopup"));
  // Fails every write, like a read-only folder, which would not stop root.
  const auto temporary = player.DataFolder() / "user_data.tmp";
  std::filesystem::create_symlink(temporary, temporary);
  player.User().IncrementWinStats();
  ASSERT_TRUE(player.WaitFor("SaveNoticePopup"));
  player.Wait(0.5);
  player.Tap("SaveNoticePopup/closeButton");
  player.User().IncrementWinStats();
  player.Wait(1);
  EXPECT_FALSE(player.Find("SaveNoticePopup"));

  std::filesystem::remove(temporary);
  player.Launch();
  EXPECT_EQ(player.User().WinStatsNum(), 2);
}

TEST(SavingTest, APlayerWhoseRecordCannotBeReadIsToldAndKeepsIt) {
  LevelPlayer player(12);
  player.Quit();
  {
    const UnreadableFile error(player.DataFolder() / "user_data.sav");
    player.Launch();
    player.User().UpdateLevelId(2);
    ASSERT_TRUE(player.WaitFor("SaveNoticePopup"));
    player.Wait(2);
    EXPECT_TRUE(player.TryTap("SaveNoticePopup/closeButton"));  // no tutorial covers it
    player.Quit();
  }
  player.Launch();
  EXPECT_EQ(player.User().LevelNum(), 12);
}

}  // namespace
}  // namespace Tilvane
