/*
 * Checks that progress survives when saving or loading goes wrong: a second game on the same
 * folder, an empty record, writes that fail and a record that cannot be read. Most of it runs
 * through a whole game that is quit or killed and launched again, while one test drives
 * FileStorage directly with its own loop. Obstacles are put into the data folder and have to be
 * gone before the launch or retry that is expected to succeed.
 */
#include <gmock/gmock.h>
#include <thread>

#include "Engine/Core/Files.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Support/LevelPlayer.h"
#include "Support/UnreadableFile.h"

namespace Tilvane {
namespace {

TEST(SavingTest, ASecondGameOnTheSameFolderSaysThatOneIsRunning) {
  Player player;
  const auto openAnother = [&] {
    // The game lives only until the lambda returns, so the second call leaves nothing running
    // behind it.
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
  // Level 12 is saved again in a second launch before the record is overwritten by an empty
  // object.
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
  // The link is its own target, so opening it runs into an endless chain of links and fails for
  // any user.
  std::filesystem::create_symlink(temporary, temporary);
  player.User().IncrementWinStats();
  ASSERT_TRUE(player.WaitFor("SaveNoticePopup"));
  player.Wait(0.5);
  player.Tap("SaveNoticePopup/closeButton");
  // A second win gives saving another reason to fail; the notice, once closed, must not return for
  // it.
  player.User().IncrementWinStats();
  player.Wait(1);
  EXPECT_FALSE(player.Find("SaveNoticePopup"));

  std::filesystem::remove(temporary);
  player.Launch();
  // Both wins were counted while writes failed, so they must have reached the disk after the link
  // was removed.
  EXPECT_EQ(player.User().WinStatsNum(), 2);
}

TEST(SavingTest, AFailedSaveIsTriedAgainLongAfterTheNotice) {
  // The storage uses the loop, the preferences and the folder, so it is declared after them and
  // destroyed before them.
  const TemporaryFolder folder;
  Engine::Loop loop;
  Engine::Preferences preferences(folder.path / "preferences.json");
  Velmora::FileStorage storage(loop, preferences, folder.path);
  bool keepsFailing = false;
  const Engine::Connection notice = storage.SavingKeepsFailing.Subscribe([&] { keepsFailing = true; });
  const auto file = folder.path / "user_data.sav", temporary = folder.path / "user_data.tmp";
  std::filesystem::create_symlink(temporary, temporary);
  storage.Write("user_data.sav", [](std::string& text) { text = "won"; });
  for (int attempt = 0; attempt < 3; ++attempt) storage.Flush();
  loop.Advance(10);
  ASSERT_TRUE(keepsFailing);

  std::filesystem::remove(temporary);
  loop.Advance(31);
  // The loop's 31 seconds are simulated, but the worker needs real time, so this polls for up to
  // 500 * 10 ms, five seconds.
  for (int wait = 0; wait < 500 && !std::filesystem::exists(file); ++wait) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));  // a worker writes it
  }
  EXPECT_EQ(Engine::ReadFile(file), "won");
}

TEST(SavingTest, APlayerWhoseRecordCannotBeReadIsToldAndKeepsIt) {
  LevelPlayer player(12);
  player.Quit();
  {
    // The inner block ends the obstacle before the last launch, which must be able to read the
    // record again.
    const UnreadableFile error(player.DataFolder() / "user_data.sav");
    player.Launch();
    // Progress made without the old record: level 2 must not overwrite the saved level 12.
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
