/*
 * Gives the win screen ready-made results, without playing a level, and checks which of its parts
 * are visible. Show opens the screen, waits a second and returns the view, which the tests then
 * set up as a daily or an event win.
 */
#include <gtest/gtest.h>

#include "Engine/Widgets/Label.h"
#include "Features/Modes/Win/WinScreenView.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {
namespace {

class WinScreenViewTest : public testing::Test {
 protected:
  WinScreenView& Show() {
    player.TheGame().ShowOnly("WinScreen");
    player.Wait(1);
    return *player.Find("WinScreen")->Find<WinScreenView>();
  }

  LevelPlayer player;
};

TEST_F(WinScreenViewTest, AStageBeforeTheLastShowsTheBarThatFits) {
  // Only two and three stages have a bar here; with a single stage neither may be visible.
  for (const int total : {1, 2, 3}) {
    Show().InitializeDaily({.currentStage = 0, .totalStages = total});
    EXPECT_EQ(player.Find("WinScreen/two-stages") != nullptr, total == 2);
    EXPECT_EQ(player.Find("WinScreen/stages") != nullptr, total == 3);
    EXPECT_TRUE(player.Find("main-menu"));
    EXPECT_FALSE(player.Find("fake-stats"));
  }
}

TEST_F(WinScreenViewTest, AfterTheLastStageTheNextButtonLeadsOut) {
  WinScreenView& screen = Show();
  screen.InitializeDaily({.isStageCompleted = true,
                          .isMonthCompleted = true,
                          .totalStages = 3,
                          .rewardPicture = "gallery/MARCH2026"});
  int toMenu = 0;
  const auto counting = screen.ToMainMenuButtonClick.Subscribe([&] { ++toMenu; });
  player.Tap("next-level");
  EXPECT_EQ(toMenu, 1);
  EXPECT_TRUE(player.Find("daily-reward"));
  for (const char* hidden : {"main-menu", "WinScreen/stages", "classic"}) EXPECT_FALSE(player.Find(hidden));
}

TEST_F(WinScreenViewTest, AnEventShowsTheWonCellOfItsPicture) {
  // The index counts from 0 in a grid three cells wide: 5 % 3 = 2 is the third column, 5 / 3 = 1
  // the middle row. The picture is three windows wide, so its right edge meets the window's and
  // their vertical centres coincide.
  Show().InitializeEvent({.isStageCompleted = true,
                          .currentLevelIndexInStage = 5,
                          .eventStageSize = 3,
                          .rewardPicture = "gallery/MARCH2026"});
  const Engine::SceneObject& image = player.Find("WinScreen")->Get("event-reward-image");
  const Engine::Rect window = image.Parent()->CanvasRect(), picture = image.CanvasRect();
  EXPECT_FLOAT_EQ(picture.max.x, window.max.x);  // the third column
  EXPECT_FLOAT_EQ(picture.Center().y, window.Center().y);
  EXPECT_FLOAT_EQ(image.Size().x, 3 * image.Parent()->Size().x);
}

}  // namespace
}  // namespace Tilvane
