/*
 * Shows the reward bar in a running menu and reads the result from its scene objects. One test
 * fills the row and checks labels, skipped rewards and width; the other follows the bar's alpha
 * through showing, hiding itself, being shown again and being disabled.
 */
#include <gmock/gmock.h>

#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Engine/Widgets/Label.h"
#include "Features/Economy/RewardToolBar/RewardToolBarView.h"
#include "Support/ConsoleLines.h"
#include "Support/MenuPlayer.h"

namespace Tilvane {
namespace {

using Config::RewardType;
using testing::ElementsAre;

struct RewardToolBarTest : testing::Test {
  std::vector<std::string> Show(const std::vector<Config::RewardData>& rewards, bool useLabel) {
    bar.SetupRewards(rewards, useLabel);
    // Lets the menu run a little before the row is read.
    player.Wait(0.1);
    std::vector<std::string> labels;
    for (const auto& view : bar.Object().Get("rewardContainer").Children()) {
      const auto& label = view->Get<Engine::Label>("rewardLabel");
      // A hidden label gives an empty string, so the result still has one entry for each reward
      // view.
      labels.push_back(label.Object().IsActive() ? label.Text() : "");
    }
    return labels;
  }
  float AlphaAfter(double seconds) {
    player.Wait(seconds);
    return bar.Object().GetGroup().alpha;
  }

  MenuPlayer player;
  RewardToolBarView& bar = *player.Get<Engine::Templates>()
                                .Create("RewardToolBarView", player.TheGame().Scene().Root())
                                .Find<RewardToolBarView>();
  Engine::TaskScope work;
};

TEST_F(RewardToolBarTest, EachSetUpStartsAnEmptyRowAndLeavesOutRewardsWithoutAnIcon) {
  EXPECT_THAT(Show({{RewardType::ColorHint, 3}, {RewardType::GameCurrency, 100}}, true),
              ElementsAre("x3", "x100"));
  const float width = bar.Object().Size().x;
  ConsoleLines console;
  // The rewards at index 0 and 2 are left out, so one view remains, without a label.
  EXPECT_THAT(Show({{RewardType{}, 1}, {RewardType::Blanks, 2}, {RewardType{}, 1}}, false), ElementsAre(""));
  EXPECT_THAT(console.Take(), testing::HasSubstr("Failed to setup reward at index 2"));
  EXPECT_LT(bar.Object().Size().x, width / 2);
}

TEST_F(RewardToolBarTest, ItHidesItselfUnlessItIsShownAgainOrDisabled) {
  work.Start(bar.ShowRewardToolBarAsync(true));
  EXPECT_EQ(AlphaAfter(3), 1);
  EXPECT_EQ(AlphaAfter(1), 0);

  // Showing it again without the timer must also cancel the hide still pending from the first
  // call.
  work.Start(bar.ShowRewardToolBarAsync(true));
  player.Wait(1);
  work.Start(bar.ShowRewardToolBarAsync(false));
  EXPECT_EQ(AlphaAfter(5), 1);

  work.Start(bar.ShowRewardToolBarAsync(true));
  player.Wait(1);
  // Disabling drops the pending hide, and enabling doesn't bring it back.
  bar.Object().SetActive(false);
  bar.Object().SetActive(true);
  EXPECT_EQ(AlphaAfter(5), 1);

  work.Start(bar.HideRewardToolBarAsync());
  EXPECT_EQ(AlphaAfter(0.5), 0);
}

}  // namespace
}  // namespace Tilvane
