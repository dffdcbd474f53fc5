/*
 * Tests the Player test support itself, on which the tests with real screens rely. It covers the
 * simulated phone with its date, language, network and seed, the replacing of services, what
 * survives a kill, and how objects are found, tapped and photographed. Most tests change the phone
 * or the scene directly and then ask the Player what it sees. Kill and Launch replace the running
 * game, so the tests fetch services from the player again afterwards.
 */
#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>

#include "Engine/Core/Files.h"
#include "Engine/Core/Random.h"
#include "Engine/Widgets/Button.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Platform/BuildInfo.h"
#include "Platform/CrashReporter.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {
namespace {

using Engine::SceneObject;
using testing::ElementsAre;

// Cut off at the minute, so the seconds that pass during a launch don't disturb the comparison.
std::string Now() { return ToText(Velmora::DateTimeWrapper::Now(), "yyyy-MM-dd HH:mm"); }

SceneObject& AddButton(SceneObject& parent, std::string name, Engine::Vec2 size) {
  SceneObject& button = parent.AddChild(std::move(name));
  button.SetSize(size);
  button.Add<Engine::Button>();
  return button;
}

TEST(PlayerTest, TheGameRunsOnThePhoneThatIsSetUp) {
  Player player({.date = "2026-12-31 23:58", .language = "de", .isOnline = true});
  EXPECT_EQ(Now(), "2026-12-31 23:58");
  EXPECT_EQ(LocalizationGlobal::CurrentLocale().code, "de");
  EXPECT_TRUE(player.Get<Velmora::IInternetReachabilityProvider>().IsReachable());
  player.SetOnline(false);
  EXPECT_FALSE(player.Get<Velmora::IInternetReachabilityProvider>().IsReachable());

  player.SetDate("2026-07-01 08:00");
  player.Quit();
  // The phone's clock moves on while no game is running: two days after July 1 the new launch sees
  // July 3.
  player.SkipTime(std::chrono::days(2));
  player.Launch();
  EXPECT_EQ(Now(), "2026-07-03 08:00");
}

TEST(PlayerTest, TheSeedDecidesWhatIsRandom) {
  // Builds a new Player for each draw, so equal seeds are compared from the same starting point.
  const auto draw = [](int seed) { return Player({.seed = seed}).Get<Engine::Random>().NextGuid(); };
  EXPECT_EQ(draw(5), draw(5));
  EXPECT_NE(draw(5), draw(6));
}

TEST(PlayerTest, OnlyTheDeveloperBuildSaysThatItIsOne) {
  EXPECT_FALSE(Player().Get<Velmora::BuildKind>().isDeveloper);
  EXPECT_TRUE(Player({.isDeveloper = true}).Get<Velmora::BuildKind>().isDeveloper);
}

TEST(PlayerTest, ATestReplacesAService) {
  // Declared before the player, which refers to this very object and must be destroyed first.
  Velmora::CrashReporter reporter;
  Player player({.install = [&](Engine::ContainerBuilder& builder) {
    builder.Replace<Velmora::CrashReporter>(reporter);
  }});
  EXPECT_EQ(&player.Get<Velmora::CrashReporter>(), &reporter);
}

TEST(PlayerTest, AKillLosesWhatNoFrameHasSaved) {
  Player player;
  player.Get<UserDataProvider>().IncrementWinStats();
  // One frame is enough to save the first win. The second win gets no frame before the kill, so 1
  // remains of 2.
  player.Wait(Engine::Loop::FrameTime);
  player.Get<UserDataProvider>().IncrementWinStats();
  player.Kill();
  player.Launch();
  EXPECT_EQ(player.Get<UserDataProvider>().WinStatsNum(), 1);

  // A phone may end a game that is paused.
  player.Get<UserDataProvider>().IncrementWinStats();
  player.Get<Engine::Preferences>().Set("paused", 1);
  Engine::TaskScope pause;
  pause.Start(player.TheGame().OnPause(true));
  // The pause must finish its work at once, without waiting for a frame, because the kill may
  // follow directly. The win and the preference are both saved by then.
  EXPECT_TRUE(pause.IsIdle());
  player.Kill();
  player.Launch();
  EXPECT_EQ(player.Get<UserDataProvider>().WinStatsNum(), 2);
  EXPECT_TRUE(player.Get<Engine::Preferences>().Has("paused"));
}

TEST(PlayerTest, AHintIsPaidExactlyWhenItIsShownWhereverTheGameIsKilled) {
  LevelPlayer player(20);
  // Asks the player each time, since the game is launched anew between the calls.
  const auto stock = [&] { return player.User().UserData().boosterData->colorHintsCount; };
  const int before = stock();
  std::set<int> paid;
  // The first function starts the hint, the second checks the state after each kill. Payment and
  // hint must agree every time: both there or both missing.
  player.KillAtEveryFrame([&] { player.Tap("ShowColorHint"); },
                          [&] {
                            const bool isShown =
                                std::ranges::any_of(player.Level().tileData, &Tile::isColorHintActivate);
                            EXPECT_EQ(before - stock(), isShown ? 1 : 0);
                            paid.insert(before - stock());
                          });
  // Proves that kills fell both before and after the payment; otherwise the check above could pass
  // without having seen one of the cases.
  EXPECT_THAT(paid, ElementsAre(0, 1));
}

TEST(PlayerTest, OnlyWhatIsVisibleIsFound) {
  Player player;
  // Four ways change the panel above the button, so Find has to look at the parents too and not
  // just at the object itself.
  const std::map<std::string, void (*)(SceneObject&, SceneObject&)> waysToHide = {
      {"inactive", [](SceneObject& panel, SceneObject&) { panel.SetActive(false); }},
      {"transparent", [](SceneObject& panel, SceneObject&) { panel.SetAlpha(0); }},
      {"scaled", [](SceneObject& panel, SceneObject&) { panel.SetScale(0); }},
      {"off screen", [](SceneObject&, SceneObject& button) { button.SetPosition({2000, 0}); }},
      {"clipped", [](SceneObject& panel, SceneObject&) { panel.SetClips(true); }},
  };
  for (const auto& [way, hide] : waysToHide) {
    // The panels of earlier rounds stay in the scene, so finding the new button also means passing
    // over the hidden ones of the same name.
    SceneObject& panel = player.TheGame().Scene().Root().AddChild("testPanel");
    SceneObject& button = AddButton(panel, "testButton", {100, 100});
    button.SetPosition({200, 0});
    EXPECT_EQ(player.Find("testPanel/testButton"), &button) << way;
    hide(panel, button);
    EXPECT_FALSE(player.Find("testButton")) << way;
  }
}

TEST(PlayerTest, WhatIsCoveredCannotBeTapped) {
  Player player;
  player.Wait(0.3);  // input is blocked until the first screen has entered
  SceneObject& root = player.TheGame().Scene().Root();
  AddButton(root, "below", {100, 100});
  // Added last and as large as the root, so it lies over the whole screen and takes each touch.
  SceneObject& cover = AddButton(root, "cover", root.Size());
  EXPECT_THAT(player.Buttons(), ElementsAre(&cover));
  EXPECT_FALSE(player.TryTap("below"));
  static Player* tapping;  // the macro can't see local variables
  tapping = &player;
  // TryTap reports the obstacle with false, whereas Tap fails the test and names what is in the
  // way.
  EXPECT_FATAL_FAILURE(tapping->Tap("below"), "below is covered by cover");

  // A disabled button still covers what is below it, so now nothing at all can be tapped.
  cover.Find<Engine::Button>()->SetInteractable(false);
  EXPECT_THAT(player.Buttons(), ElementsAre());
  cover.Destroy();
  EXPECT_TRUE(player.TryTap("below"));
}

TEST(PlayerTest, AShotShowsTheCurrentFrame) {
  Player player({.width = 108, .height = 234});
  const auto shot = [&] {
    const auto path = player.DataFolder() / "shot.png";
    player.Shot(path);
    // Keeps the bytes alive while they are decoded, as the span merely points to them.
    const std::string png = Engine::ReadFile(path).value();
    return Engine::DecodePng(std::as_bytes(std::span(png)));
  };
  const Engine::Bitmap first = shot();
  EXPECT_EQ(first.height, 234);
  player.Wait(2);
  // The picture changes within two seconds, so a shot that repeated an old frame would be noticed.
  EXPECT_NE(shot().pixels, first.pixels);
}

}  // namespace
}  // namespace Tilvane
