/*
 * Plays the main menu inside the whole game: starting and continuing levels, update prompts, the
 * popup chain, content reloads and a long run of random taps. Tests replace services or configs
 * before launch, act through taps and requests, let transitions settle, and compare the screen
 * with logged events and saved data. The popup chain runs when the menu is entered, so data and
 * clock are changed first and the menu is reloaded afterwards. PlayWorks is the shared proof that
 * a disturbance left the menu usable.
 */
#include <gmock/gmock.h>
#include <random>
#include <set>

#include "Engine/Widgets/Label.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/LevelsChange/LevelsChangeService.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Gallery/GalleryHelper.h"
#include "Features/Meta/Gallery/GalleryService.h"
#include "Features/Shell/Menu/MenuFlows.h"
#include "Support/ConsoleLines.h"
#include "Support/Environment.h"
#include "Support/IdleServices.h"
#include "Support/LevelPlayer.h"
#include "Support/MenuPlayer.h"
#include "Support/RecordedAddresses.h"
#include "Support/ScriptedAds.h"

namespace Tilvane {
namespace {

using namespace std::chrono_literals;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// A tap on play that does nothing is allowed here, so a blocked menu gives false instead of a
// failure. True needs both the field on screen and the menu gone, and leaves the player in a
// level.
bool PlayWorks(MenuPlayer& player) {
  player.TryTap("MainMenuScreen/play");
  player.Settle();
  return player.Find("field") && !player.Find("MainMenuScreen");
}

// --- Play ---

TEST(MainMenuStateTest, PlayStartsTheLevelOnceWithItsEventAndInterstitial) {
  // Declared before the player, whose services refer to it, so it is destroyed after them.
  ScriptedAds ads;
  ads.allowsInterstitials = true;
  MenuPlayer player({.install = ads.Installer()});
  EXPECT_TRUE(ads.isBannerShown);
  player.User().UpdateLevelId(3);
  // A leftover attempt count is planted, so the check below can see that a new start does not
  // carry it over.
  player.User().UserData().defaultLevelData->levelAttempt = 4;

  player.Tap("play");
  // The button may no longer answer by now, hence TryTap; the single start event and single
  // interstitial show that a second tap starts nothing.
  player.TryTap("play");
  player.Settle();
  EXPECT_TRUE(player.Find("Game_6x4"));
  EXPECT_FALSE(player.Find("MainMenuScreen"));
  EXPECT_LT(player.User().LevelData()->levelAttempt, 4);
  EXPECT_THAT(player.Events().Of("g_start_level"),
              ElementsAre(AllOf(HasSubstr("placement='main'"), HasSubstr("level_status='new'"))));
  EXPECT_THAT(ads.interstitials,
              ElementsAre(AdsShowPayload{"main", player.User().LevelData()->levelUniqId, "standard", 3}));
}

TEST(MainMenuStateTest, ALevelWithACompletedRowIsContinued) {
  LevelPlayer player(5);
  while (player.Level().CompletedTotalCategoryCount() == 0 && player.PlayMove()) player.Wait(0.6);
  ASSERT_EQ(player.Level().CompletedTotalCategoryCount(), 1);
  player.User().IncreaseLevelAttempts();
  // The raised count is compared after the return, since continuing must keep the attempt rather
  // than begin another.
  const int attempt = player.Level().levelAttempt;
  player.Get<ChangeRootStateNotifier>().RequestMainMenu();
  player.Wait(0.6);
  EXPECT_EQ(player.Find("play-label")->Find<Engine::Label>()->Text(), "Continue level 5");

  player.Tap("play");
  player.Wait(0.6);
  EXPECT_EQ(player.Level().levelAttempt, attempt);
  EXPECT_THAT(player.Events().Of("g_start_level"), testing::Contains(HasSubstr("level_status='continue'")));
}

TEST(MainMenuStateTest, PlayWorksAgainAfterAStartHasFailed) {
  struct FailingAds : ScriptedAds {
    bool HasPlayerEnoughProgressForAds() const override {
      if (isBroken) throw std::runtime_error("broken ads");
      return false;
    }
    bool isBroken = false;
  } ads;
  MenuPlayer player({.install = ads.Installer()});
  ConsoleLines console;
  // The ads break after the launch, so the exception falls into the start of the level.
  ads.isBroken = true;
  player.Tap("play");
  player.Settle();
  EXPECT_THAT(console.Take(), HasSubstr("broken ads"));

  ads.isBroken = false;
  EXPECT_TRUE(PlayWorks(player));
}

// --- The update prompts ---

void Require(Config::ForceUpdateData& update, std::string url, int patchesAhead = 1) {
  update.enabled = true;
  update.requiredVersion = {Velmora::AppVersion::Current()};
  // With the default 1, the required patch number is one above the running one and a prompt is
  // due; with 0 both are equal and none is.
  update.requiredVersion.patch += patchesAhead;
  update.androidStoreUrl = std::move(url);
}

TEST(MainMenuStateTest, AForcedUpdateWinsOverASoftOneAndCannotBeClosed) {
  RecordedAddresses addresses;
  MenuPlayer player(
      {.configure =
           [](auto& config) {
             Require(config.forceUpdate, "https://store.example/force");
             Require(config.softUpdate, "https://store.example/soft");
           },
       .install = [&](auto& builder) { builder.template Replace<Velmora::AddressOpener>(addresses); }});
  ASSERT_EQ(player.Buttons().size(), 1);
  player.Tap("updateButton");
  player.Tap("updateButton");
  EXPECT_THAT(addresses.opened, ElementsAre("https://store.example/force", "https://store.example/force"));
  EXPECT_EQ(player.Events().Of("t_force_update_shown").size(), 1);
  // An untouched default date shows that the soft prompt was not shown behind the forced one.
  EXPECT_EQ(player.User().UserData().lastSoftUpdateShowDate, Velmora::DateTime());

  // Even with the prompt removed by force, play must lead nowhere: the menu is locked, not merely
  // covered.
  player.Find("ForceUpdatePopup")->Destroy();
  player.Settle();
  player.Tap("play");
  player.Settle();
  EXPECT_TRUE(player.Find("MainMenuScreen"));
}

TEST(MainMenuStateTest, TheRequiredVersionItselfNeedsNoUpdate) {
  MenuPlayer player({.configure = [](auto& config) {
    Require(config.forceUpdate, "", 0);
    Require(config.softUpdate, "", 0);
  }});
  // Both prompts use this object name, so one lookup covers the forced and the soft one.
  EXPECT_FALSE(player.Find("ForceUpdatePopup"));
}

TEST(MainMenuStateTest, ASoftUpdateEndsTheChainAndReturnsAfterItsInterval) {
  MenuPlayer player({.configure = [](auto& config) {
    // A blank address makes the update button log an error, while the prompt stays open to be
    // closed later.
    Require(config.softUpdate, " ");
    config.softUpdate.hoursInterval = 24;
  }});
  ConsoleLines console;
  player.Tap("updateButton");
  EXPECT_THAT(console.Take(), HasSubstr("ForceUpdateScreen failed to get update path"));
  EXPECT_THAT(player.Events().Of("g_popup_show"), ElementsAre(HasSubstr("soft_update")));

  // The interval counts from showing, not from closing. The prompt is closed 23.5 hours after it
  // appeared, and a reload at that point shows none; 30 minutes later the 24 hours are full and it
  // returns.
  player.SkipTime(23h + 30min);
  player.Tap("closeButton");
  player.Settle();
  EXPECT_FALSE(player.Find("ForceUpdatePopup"));
  EXPECT_FALSE(player.Find("CurrencyDailyPopup"));

  player.ReloadMenu();
  EXPECT_FALSE(player.Find("ForceUpdatePopup"));
  EXPECT_TRUE(player.Find("CurrencyDailyPopup"));

  player.SkipTime(30min);
  player.ReloadMenu();
  EXPECT_TRUE(player.Find("ForceUpdatePopup"));
}

// --- The popup chain ---

struct TwoBoardSizes : LevelsChangeServiceNull {
  bool IsAvailable() const override { return true; }
  bool IsButtonAvailable(int levelNum) const override { return levelNum > 1; }
};

// The daily gift and the level size notice are due on the next visit.
struct GreetedPlayer : MenuPlayer {
  GreetedPlayer()
      : MenuPlayer({.install = [](auto& builder) {
          builder.template Replace<ILevelsChangeService, TwoBoardSizes>();
        }}) {
    // The base constructor has already been through a first menu visit, so the level, the flag and
    // the clock are changed behind it, and a test has to reload the menu to see the popups. Level
    // 2 is the first for which TwoBoardSizes offers the button.
    EXPECT_FALSE(Find("LevelChangePopup"));
    User().UpdateLevelId(2);
    Get<DeviceDataProvider>().DeviceData().levelSequenceData.hasShownLevelChangePopup = false;
    SkipTime(24h);
  }
};

TEST(MainMenuStateTest, TheGiftIsPaidOnceAndTheChainGoesOn) {
  GreetedPlayer player;
  const auto& coins = player.Get<CurrencyService>();
  const int expected = coins.Core().Balance() + coins.Daily().RewardNum();
  player.ReloadMenu();
  player.Tap("CurrencyDailyPopup/continueButton");
  // The repeated tap must not pay twice; the exact balance and the single collected event prove
  // it.
  player.TryTap("CurrencyDailyPopup/continueButton");
  player.TryTap("play");  // dead until the coins have arrived
  player.WaitFor("LevelChangePopup");
  EXPECT_EQ(coins.Core().Balance(), expected);
  EXPECT_THAT(player.Events().Of("g_item_collected"), ElementsAre(HasSubstr("daily_reward")));

  player.Settle();
  player.Tap("mainButton");
  player.Settle();
  EXPECT_THAT(player.Events().Of("g_popup_show"),
              ElementsAre(HasSubstr("daily_reward"), HasSubstr("level_size")));
  EXPECT_THAT(player.Events().Of("g_popup_action"), ElementsAre(HasSubstr("continue")));
  EXPECT_TRUE(player.Find("currencyPanel"));
  EXPECT_TRUE(PlayWorks(player));
}

TEST(MainMenuStateTest, ALostGiftPopupLeavesTheMenuUsableAndTheNoticeIsNotRepeated) {
  GreetedPlayer player;
  player.ReloadMenu();
  player.Find("CurrencyDailyPopup")->Destroy();
  player.Settle();
  EXPECT_TRUE(player.Find("LevelChangePopup"));
  // A popup that vanished without an answer lets the chain go on, but its reward stays unpaid.
  // That is why the gift comes back after the relaunch, while the notice, which was shown but
  // never answered, does not.
  EXPECT_TRUE(player.Get<CurrencyService>().Daily().IsRewardAvailable());

  player.Kill();
  player.Launch();
  player.Settle();
  player.Find("CurrencyDailyPopup")->Destroy();
  player.Settle();
  EXPECT_FALSE(player.Find("LevelChangePopup"));
  EXPECT_TRUE(PlayWorks(player));
}

TEST(MainMenuStateTest, TheCoinCounterOpensNoShopOverAPopupOfTheChain) {
  GreetedPlayer player;
  player.ReloadMenu();
  player.Tap("CurrencyDailyPopup/continueButton");
  player.WaitFor("LevelChangePopup");
  player.Settle();
  EXPECT_FALSE(player.TryTap("currencyButton"));

  player.Tap("mainButton");
  player.Settle();
  EXPECT_TRUE(player.TryTap("currencyButton"));
}

TEST(MainMenuStateTest, LeavingTheMenuEndsTheChain) {
  GreetedPlayer player;
  player.ReloadMenu();
  player.Notifier().RequestCoreGame({});
  player.Settle();
  EXPECT_FALSE(player.Find("CurrencyDailyPopup"));
  EXPECT_THAT(player.Events().Of("g_popup_show"), ElementsAre(HasSubstr("daily_reward")));
}

TEST(MainMenuStateTest, APopupWaitsForTheRunningActionAndASecondActionIsDropped) {
  MenuPlayer player;
  const auto flows = player.TheGame().Services().Create<MenuFlows>();
  std::string log;
  const auto run = [&](const char* name) -> Engine::Task<> {
    log += name;
    co_await player.TheGame().Loop().GameTime().Delay(1);
    throw std::runtime_error(name);
  };
  // Each started run takes a second and then throws, and the next waiting one must start all the
  // same. Samples at 0.9, 1.8 and 2.7 seconds therefore fall into the action, the popup and the
  // timer. Creating a task does not run it, so the dropped second action never reaches the log.
  flows->StartAction(run("action "));
  flows->Start(flows->WhenQuiet(run("popup ")));
  flows->Start(flows->WhenQuiet(run("timer")));
  flows->StartAction(run("second action "));
  for (const char* expected : {"action ", "action popup ", "action popup timer"}) {
    player.Wait(0.9);
    EXPECT_EQ(log, expected);
  }
}

TEST(MainMenuStateTest, AFailingStepIsLoggedAndTheMenuWorks) {
  struct Failing : LevelsChangeServiceNull {
    bool IsAvailable() const override { throw std::runtime_error("no sizes"); }
  };
  // Opened before the player, because the failing step already runs during the launch.
  ConsoleLines console;
  MenuPlayer player(
      {.install = [](auto& builder) { builder.template Replace<ILevelsChangeService, Failing>(); }});
  EXPECT_THAT(console.Take(), HasSubstr("The menu's level size notice has failed"));
  EXPECT_TRUE(PlayWorks(player));
}

// --- Reloading ---

struct ScriptedContent : IContentProvider {
  Engine::Task<> Initialize() override {
    // The request is read and cleared before the throw, so one request causes one failure and the
    // next call succeeds.
    const bool fails = RequiresReInit();
    SetRequiresReInit(false);
    if (fails) throw std::runtime_error("no content");
    co_return;
  }
  Engine::Task<> RequestContentUpdateAsync(bool, bool) override { co_return; }
  void RequestContentUpdate(bool) override { ++updates; }
  void ForceContentUpdate() override {}
  bool IsAllRemoteLoaded() const override { return true; }
  int updates = 0;
};

TEST(MainMenuStateTest, AFailedContentReloadStillLeadsToANewMenuWhichUpdatesTheContent) {
  ScriptedContent content;
  MenuPlayer player({.install = [&](auto& builder) { builder.template Replace<IContentProvider>(content); }});
  EXPECT_EQ(content.updates, 0);

  ConsoleLines console;
  content.SetRequiresReInit(true);
  player.Notifier().RequestUserDeletion();
  // At 0.9 seconds the loading screen is still up and the failure is logged; two seconds later the
  // new menu is there. Its entry asks for one content update, which the first menu did not.
  player.Wait(0.9);
  EXPECT_TRUE(player.Find("ReloadMainMenuScreen"));
  EXPECT_FALSE(player.Find("MainMenuScreen"));
  EXPECT_THAT(console.Take(), HasSubstr("no content"));

  player.Wait(2);
  EXPECT_FALSE(player.Find("ReloadMainMenuScreen"));
  EXPECT_EQ(content.updates, 1);
  EXPECT_TRUE(PlayWorks(player));
}

// --- Random taps ---

// Answers whatever is open until the menu's play button has started a level.
bool ReachesALevelThroughTheMenu(MenuPlayer& player) {
  // Each round lets things settle and removes one obstacle, at most 40 times. A video comes first
  // because transitions wait for it. Play is tried before a popup is closed, as it does no harm
  // when covered. While a reload is on screen the round just waits.
  for (int attempt = 0; attempt < 40; ++attempt) {
    player.Settle();
    if (player.Find("TestVideoScreen")) {  // transitions wait under a video
      player.Tap("TestVideoScreen/closeButton");
    } else if (!player.Find("MainMenuScreen")) {
      if (!player.Find("ReloadMainMenuScreen")) player.Notifier().RequestMainMenu();
    } else if (PlayWorks(player)) {
      return true;
    } else if (player.TryTap("closeButton")) {  // the last button of some pages is only one of its options
    } else if (const auto buttons = player.Buttons(); !buttons.empty()) {
      player.Tap(*buttons.back());
    }
  }
  for (const auto* button : player.Buttons()) ADD_FAILURE() << "Still open: " << button->Name();
  return false;
}

// Gives the menu its gallery, its library and the picture levels, with their introductions still due.
void UnlockEveryButton(MenuPlayer& player) {
  // The saved data is changed first and the reload comes last, so that the new menu is built from
  // it.
  player.User().UpdateLevelId(15);
  player.User().UserData().booksData.completedBooks = {"treasure_island"};
  player.Get<GalleryServiceProxy>()->Unlock(GalleryHelper::GetRewardIdForMonth(2, 2025));
  player.ReloadMenu();
}

// Taps the places of all buttons seen so far, whatever is there by then and a few frames apart, while the
// menu is entered, left and reloaded and the days pass. TILVANE_TAPS and TILVANE_SEED vary the run.
TEST(MainMenuStateTest, RandomTapsDuringTransitionsLeaveTheGameAnswering) {
  const int seed = FromEnvironment("TILVANE_SEED", 1), taps = FromEnvironment("TILVANE_TAPS", 500);
  SCOPED_TRACE("TILVANE_SEED=" + std::to_string(seed));
  MenuPlayer player({.seed = seed, .configure = [](auto& config) {
                       Require(config.softUpdate, "https://store.example/soft");
                       config.softUpdate.hoursInterval = 72;
                     }});
  UnlockEveryButton(player);
  // The loop takes its random choices from this generator, so a seed that failed can be played
  // again.
  std::mt19937 random(static_cast<unsigned>(seed));
  std::string errors;
  const Engine::Connection logged =
      Engine::Console::Written().Subscribe([&](const Engine::ConsoleLine& line) {
        if (line.level >= Engine::ConsoleLevel::Error) errors += line.text + '\n';
      });
  std::vector<Engine::Vec2> places;
  std::set<std::string> seen;
  int tapsDuringTransitions = 0;

  for (int tap = 1; tap <= taps; ++tap) {
    const auto buttons = player.Buttons();
    // Repeats are kept, so buttons seen often are also hit more often. The first round must find a
    // button, because the press below reads the last place.
    if (!buttons.empty()) places.push_back(buttons[random() % buttons.size()]->CanvasRect().Center());
    for (const auto* button : buttons) seen.insert(button->Name());
    tapsDuringTransitions += player.Notifier().IsChangingState();
    // About half of the presses go to the newest place and the rest to any recorded one, which may
    // have something else under it by now. The finger stays down for 0 or 1 frame, and 0 to 3
    // frames pass before the next round.
    player.Press(random() % 2 ? places.back() : places[random() % places.size()]);
    player.Wait(static_cast<double>(random() % 2) * Engine::Loop::FrameTime);
    player.Lift();
    player.Wait(static_cast<double>(random() % 4) * Engine::Loop::FrameTime);

    const bool isInMenu = player.Find("MainMenuScreen") && !player.Notifier().IsChangingState();
    // A settled menu is reloaded in about one of 60 rounds. The draw is skipped outside the menu,
    // so changing the order of these conditions changes what a seed plays.
    if (isInMenu && random() % 60 == 0) player.Notifier().RequestReloadMainMenu();
    if (player.Find("field") && random() % 10 == 0) player.Notifier().RequestMainMenu();
    if (random() % 300 == 0) player.SkipTime(24h);
    // For example, 1200 taps are checked at 500, 1000 and 1200.
    if (tap % 500 == 0 || tap == taps)
      ASSERT_TRUE(ReachesALevelThroughTheMenu(player)) << "after tap " << tap;
  }
  // Guards the test itself: with 500 taps, more than 50 must have fallen into a transition, and
  // the set below must show that the unlocked buttons were really met.
  EXPECT_GT(tapsDuringTransitions, taps / 10);
  EXPECT_THAT(seen, testing::IsSupersetOf({"currencyButton", "libraryButton", "rewardsGalleryButton",
                                           "PictureLevelWidgetButton"}));
  EXPECT_EQ(errors, "");
}

}  // namespace
}  // namespace Tilvane
