/*
 * Wins 30 levels in a row, eight hours apart, pressing each button as soon as it answers, and
 * checks that no popup gets lost on the way. The autopilot reports its taps by button name, and
 * the counts at the end show which popups were met.
 */
#include <gmock/gmock.h>

#include "Features/Meta/Books/BooksFacade.h"
#include "Features/Meta/ChestQuest/ChestQuestService.h"
#include "Features/Meta/Streak/StreakService.h"
#include "Features/Puzzle/Pause/PauseScreen.h"
#include "Support/Autopilot.h"
#include "Support/RegularPlayer.h"
#include "Support/Sight.h"

namespace Tilvane {
namespace {

using namespace std::chrono_literals;

// Three levels a day from Friday on, with a quest from each Monday to Thursday and a book for every five
// levels.
class BriskPlayer : public RegularPlayer {
 public:
  BriskPlayer()
      : RegularPlayer({.date = "2026-03-13 06:00", .configure = [](Config::RemoteConfigs& config) {
                         config.booksData.enabled = true;
                         config.booksData.price = 5;
                         config.chestQuestData.activateAfterLevel = 4;
                       }}) {}

  void WinAtOnce() {
    TheGame().Scene().Root().FindBelow("PauseScreenWithAudio")->Find<PauseScreen>()->WinButtonClick();
  }
  std::size_t KeysOnBoard() { return Sight::VisibleBelow(TheGame().Scene().Root(), "ChestQuestKey").size(); }
};

TEST(BriskPlayerTest, WhoeverTapsNextAsSoonAsItAnswersMissesNeitherBookNorFlameNorKeys) {
  BriskPlayer player;
  Autopilot pilot(player);
  std::map<std::string, int, std::less<>> taps;
  const auto counting = pilot.Tapped.Subscribe([&](std::string_view button) { ++taps[std::string(button)]; });
  pilot.ReachMenu();
  pilot.Use("play");
  int days = 0;
  for (int win = 0; win < 30; ++win) {
    pilot.DismissPopupsUntil([&] { return pilot.CanPress("pause"); });
    pilot.Pass(1.5);  // the keys appear
    const auto& quest = player.Get<ChestQuestService>();
    ASSERT_EQ(player.KeysOnBoard() > 0, quest.IsQuestAvailable()) << "in level " << player.User().LevelNum();
    player.SkipTime(8h);
    // Must be read before the win, which is what increases the day's streak.
    days += !player.Get<StreakService>().IsStreakIncreasedToday();
    player.WinAtOnce();
    pilot.Use("WinScreen/next-level");
  }
  // The second quest starts on the day of the last win, so its popup comes up only here.
  pilot.DismissPopupsUntil([&] { return pilot.CanPress("pause"); });
  // Win number n falls 8n hours after Friday 06:00: the first on the 13th at 14:00, the last on
  // Monday the 23rd at 06:00, which makes 11 calendar days.
  EXPECT_EQ(days, 11);
  EXPECT_EQ(taps["StreakTutorialPopup/continueButton"] + taps["StreakPopup/continueButton"], days);
  // 30 wins at five levels a book.
  EXPECT_EQ(taps["BookCollectView/claim"], 6);
  EXPECT_EQ(taps["ChestQuestStartPopup/mainButton"], 2);
}

}  // namespace
}  // namespace Tilvane
