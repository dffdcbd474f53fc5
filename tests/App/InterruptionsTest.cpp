#include <gmock/gmock.h>

#include "Features/Puzzle/Board/CompletedLevel.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"

// Things that happen at an awkward moment. The hostile player found them.
namespace Tilvane {
namespace {

using namespace std::chrono_literals;
using testing::HasSubstr;
using testing::Not;

void StayAway(Player& player, std::chrono::seconds duration) {
  Engine::TaskScope events;
  events.Start(player.TheGame().OnPause(true));
  player.SkipTime(duration);
  events.Start(player.TheGame().OnPause(false));
  player.WaitUntil([&] { return events.IsIdle(); });
}

TEST(InterruptionsTest, ALongAbsenceJustBeforeTheWinScreenLeadsToTheMenu) {
  LevelPlayer player(3);
  player.Launch();  // absences count only after a visit to the menu
  player.Wait(2);
  player.ReadTutorials();
  while (player.PlayMove() && !player.Level().IsLevelComplete()) player.Wait(1.5);
  const auto& completed = player.Get<ViewCompletedLevelDataProvider>();
  player.WaitUntil([&] { return !completed.CompletedLevelData().categories.empty(); });
  player.Wait(1.4);

  ConsoleLines console;
  StayAway(player, 1h);
  player.Wait(2);
  EXPECT_TRUE(player.Find("MainMenuScreen"));
  EXPECT_EQ(player.User().LevelNum(), 4);
  EXPECT_THAT(console.Take(), Not(HasSubstr("is not configured")));
}

}  // namespace
}  // namespace Tilvane
