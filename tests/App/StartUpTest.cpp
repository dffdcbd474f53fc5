/*
 * Runs the start-up sequence with steps that are slow, broken or interrupted, and checks that the
 * player still reaches a working screen. The fixture hooks into the step runner: before a step
 * starts, a function chosen by the test sees its name and may put another task in its place. That
 * function has to be set before a launch, since the steps start during it. The tests of the first
 * screen do without the hook and change configs, saved data, ads or assets instead.
 */
#include <fstream>
#include <gmock/gmock.h>

#include "App/StartUp/StartUpSequence.h"
#include "Features/Common/Config/RemoteConfigs.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/Player.h"
#include "Support/RecordedEvents.h"
#include "Support/ScriptedAds.h"

namespace Tilvane {
namespace {

using Engine::Task;
using testing::HasSubstr;

// Called before each step starts; it may replace the step.
using Interference = std::function<void(const std::string& name, Task<>& step, Engine::Loop& loop)>;

// Subscribes in its constructor, so being created by the container is all it needs; the interface
// is there to get it created with the game. It keeps a reference to the function, which therefore
// has to outlive the game.
struct Interferer : Engine::IInitializable {
  Interferer(StartUpSequence& sequence, Engine::Loop& loop, Interference& interfere)
      : starting(sequence.Runner().Starting.Subscribe(
            [&](const std::string& name, Task<>& step) { interfere(name, step, loop); })) {}
  void Initialize() override {}
  Engine::Connection starting;
};

class StartUpTest : public testing::Test {
 protected:
  // The player's first launch is already over here, so the hook works from the next launch on.
  // Level 3 keeps the start on its way to the menu, which a new player on level 1 may skip.
  StartUpTest() {
    player.Get<UserDataProvider>().UpdateLevelId(3);
    player.Setup().install = [this](Engine::ContainerBuilder& builder) {
      builder.Instance(_interference);
      builder.Single<Interferer>().As<Engine::IInitializable>();
    };
  }

  // Quits first, because the running game still refers to the function that is replaced here.
  void Launch(Interference interference) {
    player.Quit();
    _interference = std::move(interference);
    player.Launch();
  }
  // A launch without interference that notes the steps in the order they start, so a new step is
  // tested without being listed anywhere.
  std::vector<std::string> StepNames() {
    std::vector<std::string> names;
    Launch([&](const std::string& name, Task<>&, Engine::Loop&) { names.push_back(name); });
    return names;
  }
  bool IsIdle() { return !player.Get<ChangeRootStateNotifier>().IsChangingState(); }
  void ExpectAWorkingMenu(double withinSeconds) {
    // A failed assertion leaves just this helper; the calling test goes on.
    ASSERT_TRUE(player.WaitFor("MainMenuScreen", withinSeconds));
    // The menu may open popups first, such as the daily gift.
    player.WaitUntil([&] {
      // The tap counts once the menu has gone half a second later. Otherwise the loop goes round
      // again, closing what lies in the way by its last button.
      if (player.TryTap("MainMenuScreen/play")) return player.Wait(0.5), !player.Find("MainMenuScreen");
      if (const auto buttons = player.Buttons(); !buttons.empty()) player.Tap(*buttons.back());
      return false;
    });
    EXPECT_TRUE(player.Find("Game_6x4"));
    EXPECT_FALSE(player.Find("Preloader"));
  }

  // Declared before the player and so destroyed after it, as the game holds a reference to it.
  Interference _interference;
  Player player;
};

enum class StepFault { Fails, Hangs, AnswersLate };

// Wraps a step in a fault. With worksFirst the real work is done before the fault, for steps whose
// result the game can't do without. Otherwise a failing step does no work at all, and a late one
// does it 0.2 seconds after the default limit. The step is taken by value, so the coroutine owns
// it while it waits.
Task<> Faulty(StepFault fault, Task<> step, bool worksFirst, Engine::Loop& loop) {
  if (worksFirst) co_await std::move(step);
  if (fault == StepFault::Fails) throw std::runtime_error("on purpose");
  co_await loop.GameTime().Delay(fault == StepFault::Hangs ? 1e6 : StepRunner::DefaultLimit + 0.2);
  if (!worksFirst) co_await std::move(step);
}

class FaultyStepTest : public StartUpTest, public testing::WithParamInterface<StepFault> {};

TEST_P(FaultyStepTest, TheMenuWorksWhicheverStepItIs) {
  // These read a record and never wait; a damaged file gives a fresh record (SavingTest).
  const std::set<std::string> loadARecord{"DeviceDataInitStep", "UserDataBootstrap"};
  // These wait for the player, without a limit.
  const std::set<std::string> waitForThePlayer{"RequiredLevelsStep", "GdprStep"};
  for (const std::string& faulty : StepNames()) {
    // Without a limit such a step would hang for good; failing and answering late are still tested
    // for it.
    if (GetParam() == StepFault::Hangs && waitForThePlayer.contains(faulty)) continue;
    SCOPED_TRACE(faulty);
    ConsoleLines console;
    Launch([&](const std::string& name, Task<>& step, Engine::Loop& loop) {
      if (name == faulty) step = Faulty(GetParam(), std::move(step), loadARecord.contains(name), loop);
    });
    // A failure costs no waiting. The other faults may use up the limit, and the 0.5 leaves room
    // for a step without a limit that answers 0.2 seconds late.
    ExpectAWorkingMenu(GetParam() == StepFault::Fails ? 0.1 : StepRunner::DefaultLimit + 0.5);
    if (GetParam() == StepFault::Fails) EXPECT_THAT(console.Take(), HasSubstr(faulty + " has failed"));
  }
}
INSTANTIATE_TEST_SUITE_P(, FaultyStepTest,
                         testing::Values(StepFault::Fails, StepFault::Hangs, StepFault::AnswersLate));

TEST_F(StartUpTest, ASlowLoginHoldsTheStartForFiveSecondsAndGoesOnInTheBackground) {
  for (const double loginTime : {3.0, 20.0}) {
    bool hasFetched = false;
    Launch([&](const std::string& name, Task<>& step, Engine::Loop& loop) {
      // The animation does nothing but last for loginTime.
      if (name == "LoginStep") step = Engine::Animate(loop, loginTime, Engine::Eases::Linear, [](float) {});
      hasFetched |= name == "RemoteConfigsFetchStep";
    });
    // Looks just before and just after the expected moment: at 2.8 and 3.1 seconds for the short
    // login, at 4.8 and 5.1 for the long one.
    player.Wait(std::min(loginTime, 5.0) - 0.2);
    EXPECT_FALSE(player.Find("MainMenuScreen"));
    EXPECT_TRUE(player.Find("Preloader"));
    EXPECT_FALSE(player.Find("velmoraGroup"));
    player.Wait(0.3);
    EXPECT_TRUE(player.Find("MainMenuScreen"));
    EXPECT_EQ(player.Get<BackgroundLoadingProvider>().IsBackgroundLoading(), loginTime > 5);
    // The long login has 14.9 seconds left here, so 16 are enough for the fetch that follows it.
    player.WaitUntil([&] { return hasFetched; }, 16);
  }
}

TEST_F(StartUpTest, ThePlayerMayLeaveAndComeBackDuringTheStart) {
  const Interference slowLogin = [](const std::string& name, Task<>& step, Engine::Loop& loop) {
    if (name == "LoginStep") step = Faulty(StepFault::Hangs, std::move(step), false, loop);
  };
  ConsoleLines console;
  Launch(slowLogin);
  Launch(slowLogin);  // quits the first start half-way
  Engine::TaskScope events;
  // First the player leaves, then comes back, with two hours on the clock after each.
  for (const bool isAway : {true, false}) {
    events.Start(player.TheGame().OnFocus(!isAway));
    events.Start(player.TheGame().OnPause(isAway));
    player.Wait(0.1);
    player.SkipTime(std::chrono::hours(2));
  }
  // The hours away don't use up the login's limit, which runs on the time played.
  EXPECT_FALSE(player.Find("MainMenuScreen"));
  ExpectAWorkingMenu(5);
  EXPECT_EQ(player.Get<UserDataProvider>().LevelNumInMap(), 3);
  EXPECT_THAT(console.Take(), testing::Not(HasSubstr("failed")));
}

TEST_F(StartUpTest, NoTouchOrRequestCountsDuringATransition) {
  auto& notifier = player.Get<ChangeRootStateNotifier>();
  player.WaitUntil([&] { return IsIdle(); });
  // The second request comes while the first is being carried out, and has to be dropped, not kept
  // for later.
  notifier.RequestCoreGame({});
  notifier.RequestMainMenu();
  ASSERT_FALSE(IsIdle());
  player.WaitUntil([&] {
    EXPECT_TRUE(IsIdle() || player.TheGame().Scene().Pointer().IsBlocked());
    return IsIdle();
  });
  // Time enough for a menu that had merely been put off to appear.
  player.Wait(2);
  EXPECT_FALSE(player.Find("MainMenuScreen"));
  EXPECT_FALSE(player.TheGame().Scene().Pointer().IsBlocked());
}

TEST(FirstScreenTest, OnlyANewPlayerSkipsTheMenu) {
  // The first case meets all three conditions for skipping the menu; each of the others breaks one
  // of them.
  const struct {
    bool isSwitchedOn;
    int level;
    bool hasSeenTutorial;
    const char* screen;
  } cases[] = {{true, 1, false, "Game_6x4"},
               {false, 1, false, "MainMenuScreen"},
               {true, 2, false, "MainMenuScreen"},
               {true, 1, true, "MainMenuScreen"}};
  for (const auto& test : cases) {
    Player player({.configure = [&](Config::RemoteConfigs& configs) {
      configs.application.skipMenuOnFirstLaunch = test.isSwitchedOn;
    }});
    // The record is changed in a game that already runs, and decides the screen at the launch
    // below.
    player.Get<UserDataProvider>().UserData().firstTutorialCompleted = test.hasSeenTutorial;
    player.Get<UserDataProvider>().UpdateLevelId(test.level);
    player.Launch();
    player.WaitFor(test.screen, 0.1);
  }
}

TEST(FirstScreenTest, AFirstLaunchReportsTheOpeningTheLoginAndTheLevel) {
  Player player({.language = "de"});
  player.Wait(1);
  EXPECT_THAT(player.Events().Of("app_open"), testing::SizeIs(1));
  EXPECT_THAT(player.Events().Of("app_login"),
              testing::ElementsAre(testing::AllOf(HasSubstr("'DE'"), HasSubstr("'production'"))));
  EXPECT_THAT(player.Events().Of("g_start_level"), testing::ElementsAre(HasSubstr("placement='main'")));
}

TEST(FirstScreenTest, TheFirstLevelOpensThoughTheBannerFails) {
  // Throws when the banner is shown and records the two configs it is given, which proves that
  // they arrive although the banner fails.
  struct FailingAds : ScriptedAds {
    void ShowBanner() override { throw std::runtime_error("broken banner"); }
    bool RuntimeUpdateUnitIds(const Velmora::AdsUnitIdsConfig& ids) override {
      units = Velmora::ToJson(ids);
      return true;
    }
    void SetAdvertisingSelectionConfig(const Velmora::AdsElementsCompareConfig& config) override {
      selection = config;
    }
    std::string units;
    Velmora::AdsElementsCompareConfig selection;
  } ads;
  ConsoleLines console;
  Player player({.configure = [](Config::RemoteConfigs& configs) { configs.adsData.selectActiveAds = true; },
                 .install = ads.Installer()});
  player.Wait(1);
  EXPECT_THAT(ads.units, HasSubstr("test-android-rewarded"));
  EXPECT_TRUE(ads.selection.selectActiveAds && !ads.selection.selectProfitable);
  EXPECT_THAT(console.Take(), HasSubstr("broken banner"));
  EXPECT_TRUE(player.Find("Game_6x4"));
  EXPECT_FALSE(player.Find("Preloader"));
}

TEST(FirstScreenTest, AMissingCanvasOrMissingLevelsOfferToTryAgain) {
  for (const char* address : {"MainCanvas", "LevelsContainer"}) {
    SCOPED_TRACE(address);
    ChangedAssets assets;
    assets.Write(address, "");
    Player player(assets.Path());
    player.Tap("tryAgain");
    // The first retry meets the same broken asset, and even a long wait must not open the level.
    player.Wait(20);
    EXPECT_FALSE(player.Find("Game_6x4"));
    // The asset is repaired while the game runs, so the next retry has to read it again without a
    // new launch.
    assets.Write(address, Engine::Catalog(ShippedAssets()).ReadText(address));
    player.Tap("tryAgain");
    player.WaitFor("Game_6x4", 1);
  }
}

TEST(FirstScreenTest, TheGameStartsWithoutItsSplashAndOverlay) {
  ChangedAssets assets;
  assets.Remove("Preloader");
  assets.Write("LoadingCanvas", "<Object/>");
  Player player(assets.Path());
  player.WaitFor("Game_6x4", 1);
}

}  // namespace
}  // namespace Tilvane
