/*
 * Drives a popup through its show and hide tasks on a simulated stage and reads the result from
 * the Group of its object. A test builds one popup with Create, starts the animations in a
 * TaskScope and advances the stage's loop by hand, so that a fade can be caught half way. The
 * scope being idle is the sign that every started task has ended.
 */
#include <gtest/gtest.h>

#include "Features/Common/Screens/UIPopupScreen.h"
#include "Support/Stage.h"

namespace Tilvane {
namespace {

class Popup : public UIPopupScreen {
 public:
  using UIPopupScreen::AnimateShow;
};

class UIPopupScreenTest : public testing::Test {
 protected:
  Popup& Create(const std::string& attributes) {
    stage.emplace("<Object view=\"Popup\" fill=\"both\" " + attributes + "/>");
    stage->templates.AddView<Popup>();
    return *stage->Create().Find<Popup>();
  }
  const Engine::Group& Look(const Popup& popup) { return popup.Object().GetGroup(); }

  std::optional<Stage> stage;
  // Declared after the stage and so destroyed before it, while the popup that a task may still use
  // exists.
  Engine::TaskScope scope;
};

TEST_F(UIPopupScreenTest, TheNewerFadeTakesOver) {
  Popup& popup = Create("animateAlpha=\"yes\"");
  scope.Start(popup.AnimateShow());
  stage->loop.Advance(0.1);
  scope.Start(popup.HideAsync());
  scope.Start(popup.WaitUntilHidden());
  stage->loop.Advance(0.1);
  scope.Start(popup.AnimateShow());
  // Read before the loop moves on: the new fade has to start from the alpha that the hiding left,
  // not from 0.
  const float before = Look(popup).alpha;
  EXPECT_GT(before, 0);
  stage->loop.Advance(0.05);
  EXPECT_GT(Look(popup).alpha, before);
  stage->loop.Advance(0.2);
  EXPECT_EQ(Look(popup), Engine::Group());
  // WaitUntilHidden is still pending, because the hiding was overtaken before it ended.
  EXPECT_FALSE(scope.IsIdle()) << "The popup passes for hidden.";

  scope.Start(popup.HideAsync());
  stage->loop.Advance(0.25);
  EXPECT_EQ(Look(popup).alpha, 0);
  EXPECT_TRUE(scope.IsIdle());
}

TEST_F(UIPopupScreenTest, CanBeTouchedBeforeItIsSeen) {
  Popup& popup = Create("animateAlpha=\"yes\" showDelay=\"0.5\"");
  scope.Start(popup.AnimateShow());
  stage->loop.Advance(0.48);
  // All but the alpha is at its default, so the popup takes touches during the delay.
  EXPECT_EQ(Look(popup), (Engine::Group{.alpha = 0}));
  stage->loop.Advance(0.25);
  EXPECT_EQ(Look(popup).alpha, 1);
}

TEST_F(UIPopupScreenTest, IsThereAndGoneAtOnceWithoutAFade) {
  Popup& popup = Create("");
  scope.Start(popup.AnimateShow());
  EXPECT_EQ(Look(popup).alpha, 1);
  scope.Start(popup.HideAsync());
  EXPECT_EQ(Look(popup).alpha, 0);
  EXPECT_TRUE(scope.IsIdle());
}

TEST_F(UIPopupScreenTest, StaysClosedToTouchesWhileAnybodyBlocksIt) {
  Popup& popup = Create("");
  const int a = 0, b = 0;
  popup.InteractivityBlocker.Block(&a);
  // Blocks are kept by the address of their owner, so b cannot lift what a has set.
  popup.InteractivityBlocker.Unblock(&b);
  EXPECT_FALSE(Look(popup).isInteractable);
  popup.InteractivityBlocker.Unblock(&a);
  EXPECT_TRUE(Look(popup).isInteractable);
}

TEST_F(UIPopupScreenTest, ShowingDoesNotOverrideABlockNorUnblockingAHide) {
  Popup& popup = Create("");
  popup.InteractivityBlocker.Block(this);
  scope.Start(popup.AnimateShow());
  EXPECT_FALSE(Look(popup).isInteractable);
  scope.Start(popup.HideAsync());
  popup.InteractivityBlocker.Unblock(this);
  EXPECT_FALSE(Look(popup).isInteractable);
  scope.Start(popup.AnimateShow());
  EXPECT_TRUE(Look(popup).isInteractable);
}

}  // namespace
}  // namespace Tilvane
