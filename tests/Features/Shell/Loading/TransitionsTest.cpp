/*
 * Plays the change from one screen to the next inside a running game and judges it by group alpha,
 * drawn pixels and the scene tree. Begin boots a player, puts a red and a blue screen under the
 * scene root and starts the transition as a task. The tests then let game time pass, may look at a
 * moment halfway, and end by checking that the task is done. A separate test follows the loading
 * overlay by asking which area would receive a touch.
 */
#include <gtest/gtest.h>

#include "Engine/Draw/SoftScreen.h"
#include "Features/Common/Screens/UIScreen.h"
#include "Features/Shell/Loading/LoadingStateMachineHook.h"
#include "Features/Shell/Loading/StateTransitionerStateMachineHook.h"
#include "Support/ChangedAssets.h"
#include "Support/Player.h"

namespace Tilvane {
namespace {

using Velmora::UIStateAnimationType;
constexpr std::uint32_t Red = 0xFFFF0000, Blue = 0xFF0000FF;
constexpr double SettleTime = 5 * Engine::Loop::FrameTime;

struct ScreenState : Velmora::IState, Velmora::IStateUI {
  Engine::Task<> OnExit() override { co_return; }
  Tilvane::UIScreen* UIScreen() const override { return screen; }
  UIStateAnimationType AnimationType() const override { return animation; }

  // Not owned: the object belongs to the scene, so a test that destroys it must clear this pointer
  // as well.
  Tilvane::UIScreen* screen = nullptr;
  UIStateAnimationType animation = UIStateAnimationType::None;
};

// A red screen gives way to a blue one, on top of the running game.
class TransitionsTest : public testing::Test {
 protected:
  // Can run several times in one test, because emplace replaces the whole game. Assets that a test
  // wants changed must be written before this call.
  void Begin(UIStateAnimationType animation) {
    assets.Write("Red", R"(<Plate fill="both" face="#FF0000"/>)");
    assets.Write("Blue", R"(<Plate fill="both" face="#0000FF"/>)");
    player.emplace(assets.Path());
    player->Wait(0.5);
    for (const auto& [state, address] : {std::pair{&prev, "Red"}, {&next, "Blue"}}) {
      state->screen = &player->Get<Engine::Templates>().Create(address, Root()).Add<UIScreen>();
    }
    // The outgoing state keeps None, so the effect has to come from the state being entered.
    next.animation = animation;
    hook = player->TheGame().Services().Create<StateTransitionerStateMachineHook>();
    work.Start(hook->OnTransition(&prev, next));
  }
  Engine::SceneObject& Root() { return player->TheGame().Scene().Root(); }

  // Of a picture of 108 x 234 pixels.
  std::uint32_t PixelAt(int x, int y) {
    Engine::DrawList frame;
    player->TheGame().Scene().Draw(frame, 0.1f);
    Engine::SoftScreen screen(108, 234);
    screen.Show(frame, player->TheGame().Scene().Resources().atlas);
    return screen.Pixels().Row(y)[x];
  }
  void ExpectSwitched() {
    EXPECT_TRUE(work.IsIdle());
    EXPECT_EQ(prev.screen->Object().GetGroup().alpha, 0);
    EXPECT_EQ(next.screen->Object().GetGroup().alpha, 1);
    // After a slide the new screen must lie exactly over the root again, with no offset left.
    EXPECT_EQ(next.screen->Object().CanvasRect(), Root().CanvasRect());
    EXPECT_EQ(Root().Children().back().get(), &next.screen->Object());
    EXPECT_FALSE(Root().FindBelow(StateTransitionerAnimatorCircleMask::MaskAddress));
  }

  // Members are destroyed from the bottom up: the running task goes first, then the hook, and the
  // game after both.
  ChangedAssets assets;
  std::optional<Player> player;
  ScreenState prev, next;
  std::unique_ptr<StateTransitionerStateMachineHook> hook;
  Engine::TaskScope work;
};

TEST_F(TransitionsTest, TheCrossFadeBeginsAfterFiveFrames) {
  Begin(UIStateAnimationType::Alpha);
  player->Wait(SettleTime);
  EXPECT_EQ(PixelAt(54, 117), Red);
  player->Wait(0.15);
  // Both alphas are 0.5 after 0.15 s, so the whole fade takes 0.3 s; the further 0.16 s carries it
  // just past its end.
  EXPECT_NEAR(prev.screen->Object().GetGroup().alpha, 0.5, 0.01);
  EXPECT_NEAR(next.screen->Object().GetGroup().alpha, 0.5, 0.01);
  player->Wait(0.16);
  ExpectSwitched();
}

TEST_F(TransitionsTest, TheSlideComesFromTheRight) {
  Begin(UIStateAnimationType::HorizontalMove);
  player->Wait(SettleTime + 0.15);
  // Halfway through, the edge between the screens is near x = 54, half of 108, so samples four
  // pixels to either side show different colours.
  EXPECT_EQ(PixelAt(50, 117), Red);
  EXPECT_EQ(PixelAt(58, 117), Blue);
  player->Wait(0.16);
  ExpectSwitched();
}

TEST_F(TransitionsTest, TheCircleGrowsFromTheMiddle) {
  Begin(UIStateAnimationType::CircleMask);
  player->Wait(SettleTime + 0.05);  // a radius of 39 pixels
  // Points 35 pixels out along the axes are inside the radius of 39. The diagonal point is about
  // 45 away (32 times the root of 2), so it stays red; a square mask would have covered it.
  EXPECT_EQ(PixelAt(54 + 35, 117), Blue);
  EXPECT_EQ(PixelAt(54, 117 - 35), Blue);
  EXPECT_EQ(PixelAt(54 + 32, 117 - 32), Red);
  player->Wait(0.3);
  ExpectSwitched();
}

TEST_F(TransitionsTest, WithoutAWorkingMaskTheScreensSwitchAtOnce) {
  for (const char* mask : {"not a template", R"(<Object anchor="nowhere"/>)"}) {
    assets.Write(StateTransitionerAnimatorCircleMask::MaskAddress, mask);
    Begin(UIStateAnimationType::CircleMask);
    // At this moment a working circle would still be growing, so a finished switch proves that no
    // animation ran.
    player->Wait(SettleTime + 0.02);
    ExpectSwitched();
  }
}

TEST_F(TransitionsTest, AScreenMayBeDestroyedDuringItsTransition) {
  using enum UIStateAnimationType;
  for (const auto animation : {Alpha, HorizontalMove, CircleMask}) {
    Begin(animation);
    player->Wait(SettleTime + 0.1);
    // The pointer is cleared before the object goes, so the state reports no screen for the rest
    // of the transition, which must still come to an end.
    std::exchange(next.screen, nullptr)->Object().Destroy();
    player->Wait(0.3);
    EXPECT_TRUE(work.IsIdle());
  }
}

TEST(LoadingScreenTest, TheOverlayCatchesTouchesFromShowUntilItIsHidden) {
  Player player;
  player.Wait(0.5);
  const auto hook = player.TheGame().Services().Create<LoadingStateMachineHook>();
  const auto isCatching = [&] {
    const auto areas = player.TheGame().Scene().Pointer().AreasAt({500, 500});
    return !areas.empty() && areas.front()->Object().Name() == "LoadingCanvas";
  };
  Engine::TaskScope work;
  work.Start(hook->Initialize());
  EXPECT_FALSE(isCatching());
  work.Start(hook->OnBeforeExit({typeid(ScreenState), std::nullopt}));
  EXPECT_TRUE(isCatching());
  player.Wait(0.31);
  work.Start(hook->OnAfterEnter({typeid(ScreenState)}));
  // The task does not wait for the overlay to go: touches are still caught 0.2 s later and get
  // through after 0.31 s.
  EXPECT_TRUE(work.IsIdle());
  player.Wait(0.2);
  EXPECT_TRUE(isCatching());
  player.Wait(0.11);
  EXPECT_FALSE(isCatching());
}

}  // namespace
}  // namespace Tilvane
