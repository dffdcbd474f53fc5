/*
 * Uses the entries of the developer console and checks that they change the record, screen or
 * service they are meant for. Tester starts a regular player in a developer build and mostly calls
 * entries by label through CheatConsole, while Type sends raw keys to the console on the screen.
 * Some entries start a change of screen, so the tests wait before they look at the result. Ads,
 * consent, notifications and haptics are replaced in the container where a call has to be
 * recorded.
 */
#include <gmock/gmock.h>

#include "Engine/Scene/RawInput.h"
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"
#include "Features/Meta/ChestQuest/ChestQuestDataProvider.h"
#include "Features/Meta/Gallery/GalleryService.h"
#include "Features/Meta/League/LeaguePersistent.h"
#include "Features/Meta/Race/RaceService.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Modes/WinCount/WinCounter.h"
#include "Features/Shell/Developer/Cheats/DebugConsole.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Features/Shell/Developer/SkippedTime.h"
#include "Features/Shell/Developer/TestConsent.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Modules/UserSession/UserService.h"
#include "Platform/Ads/AdScript.h"
#include "Platform/NotificationCenter.h"
#include "Support/AdsServiceFacadeNull.h"
#include "Support/AllAds.h"
#include "Support/RecordingHaptics.h"
#include "Support/RegularPlayer.h"
#include "Support/Started.h"

namespace Tilvane {
namespace {

using namespace testing;

// In the menu of a developer build.
class Tester : public RegularPlayer {
 public:
  // The comma sets the flag on the local copy before the base class receives it, so a setup that
  // leaves it out still gets the developer build.
  explicit Tester(PlayerSetup setup = {}) : RegularPlayer((setup.isDeveloper = true, setup)) {}

  // Works without the console being open; entries that take no number get 0.
  void Use(std::string_view label, double value = 0) { Get<CheatConsole>().Entry(label).Use(value); }
  void Type(std::initializer_list<std::string_view> keys) {
    for (const std::string_view key : keys) Engine::RawInput::Get().KeyPressed(key);
    Wait(0.1);
  }
  ChangeRootStateNotifier& Notifier() { return Get<ChangeRootStateNotifier>(); }
  // The level is written straight into the record, and the game is launched again so that what it
  // decides at the start sees the new level.
  void SkipTo(int level) {
    User().UpdateLevelId(level);
    User().UserData().pictureLevelsData.requiredPictureLevelStartPopUp = false;
    Launch();
  }
};

TEST(CheatsTest, ThePlayersBuildHasNoConsole) {
  Player player;
  Engine::RawInput::Get().KeyPressed(DebugConsole::Key);
  EXPECT_FALSE(player.TheGame().Scene().Root().FindBelow(DebugConsole::Address));
}

TEST(CheatsTest, ALevelIsTypedIntoTheConsoleAndNeverLiesBelowOne) {
  Tester tester;
  tester.Type({DebugConsole::Key});
  tester.Tap("Select Level");
  // The letter is ignored and Backspace takes the 7 away, so 3, 0 and 0 remain.
  tester.Type({"3", "A", "7", "Backspace", "0", "Keypad 0", "Return"});
  tester.Wait(2);
  EXPECT_EQ(tester.Text("Select Level/value"), "300");
  tester.Tap("DebugConsole/close");
  EXPECT_TRUE(tester.Find("field"));
  // A kill gives the game no orderly end, so the level must already be saved.
  tester.Kill();
  tester.Launch();
  EXPECT_EQ(tester.User().LevelNum(), 300);

  // Numbers below 1 are raised to 1, for levels and picture levels alike.
  tester.Use("Select Level", -4);
  EXPECT_EQ(tester.User().UserData().lastMapLevelId, 1);
  tester.Use("Select Picture Level", 0);
  EXPECT_EQ(tester.User().UserData().pictureLevelsData.levelId, 1);
}

TEST(CheatsTest, ALevelIsSelectedFromOtherScreensAndModes) {
  Tester tester;
  const auto openDaily = [&] {
    tester.Get<DailyChallengeManager>().Persistent().isIntroductionScreenShown = true;
    tester.Notifier().RequestDaily();
    tester.Wait(2);
  };
  const auto playDaily = [&] {
    openDaily();
    tester.TapWhenReady("DailyChallengesScreen/playButton");
    tester.Wait(1);
  };
  // Each row leaves the game in a different place. The last one only requests a reload, so the
  // level is selected while that change is still under way.
  const std::pair<const char*, std::function<void()>> places[] = {
      {"calendar", openDaily},
      {"daily puzzle", playDaily},
      {"daily win screen",
       [&] {
         playDaily();
         tester.Use("Win Current Level");
         tester.WaitFor("next-level");
       }},
      {"picture level",
       [&] {
         tester.Use("Select Picture Level", 2);
         tester.Wait(1);
       }},
      {"transition", [&] { tester.Notifier().RequestReloadMainMenu(); }},
  };
  // Raised before each use, so the five places select levels 7 to 11 and a level left from the
  // previous place cannot pass.
  int level = 6;
  for (const auto& [place, goThere] : places) {
    SCOPED_TRACE(place);
    goThere();
    tester.Use("Select Level", ++level);
    // The new level counts as open once the transition is over, the field is there and the level's
    // record has its id.
    ASSERT_TRUE(tester.WaitUntil([&] {
      return !tester.Notifier().IsChangingState() && tester.Find("field") &&
             !tester.User().UserData().defaultLevelData->levelUniqId.empty();
    }));
    EXPECT_EQ(tester.User().LevelNum(), level);
    tester.GoToMenu();
  }
}

TEST(CheatsTest, AWinIsCountedAndPaidOnceEvenIfTheLevelWasJustWon) {
  Tester tester;
  // The second round wins through the pause screen first and uses the entry right after it.
  for (const bool isJustWon : {false, true}) {
    tester.Use("Select Level", 6);
    tester.Wait(2);
    const int coins = tester.Coins();
    if (isJustWon) {
      tester.ReadTutorials();
      tester.TapWhenReady("pause");
      tester.TapWhenReady("winButton");
    }
    tester.Use("Win Current Level");
    tester.WaitFor("WinScreen");
    const WinReport& report = tester.Get<WinCounter>().LastWin();
    // Without coins in the report the sum below would prove nothing.
    EXPECT_GT(report.coins, 0);
    EXPECT_EQ(tester.Coins(), coins + report.coins + report.StreakCoins());
    // A win counted twice would end on level 8.
    EXPECT_EQ(tester.User().LevelNum(), 7);
  }
}

TEST(CheatsTest, LevelsAreWonOnlyWhileOneIsPlayed) {
  Tester tester;
  tester.Use("Win Current Level");
  tester.Use("Complete Level");
  tester.Wait(2);
  // Two entries were used from the menu, but the player has moved one step, from 5 to 6.
  EXPECT_EQ(tester.User().LevelNum(), 6);
  tester.Use("Win Current Level");
  tester.WaitFor("WinScreen");
  // The level is already won, so a second use must not add another.
  tester.Use("Win Current Level");
  EXPECT_EQ(tester.User().LevelNum(), 7);

  tester.Wait(2);
  // The switch works from the level opened next: 7, 8 and 9 are won without a tap, and then it is
  // set back to 0.
  tester.Use("Auto Complete From Next Level", 1);
  tester.OpenLevel();
  tester.WaitUntil([&] { return tester.User().LevelNum() == 10; }, 30);
  tester.Use("Auto Complete From Next Level", 0);
}

TEST(CheatsTest, AWeekOfTheLeagueAndARaceEndAtOnceAndDaysAreSkipped) {
  Tester tester({.date = "2026-03-13 12:00"});  // a Friday, when races begin
  tester.SkipTo(50);
  const auto& league = tester.Get<LeaguePersistent>();
  // One counted level gives the old week something to lose, so the zero below shows a real change.
  tester.Get<LeaguePersistent>().IncreaseLeagueCounters();
  tester.Wait(0.1);
  ASSERT_FALSE(league.RequiredLeagueResultScreen());
  tester.Use("League: End Week");
  tester.Get<LeaguePersistent>().StartNextLeagueIfNeeded();
  tester.Wait(0.1);
  EXPECT_TRUE(league.RequiredLeagueResultScreen());
  EXPECT_EQ(league.LevelsCount(), 0) << "a new week";

  auto& race = *tester.Get<RaceServiceProxy>();
  race.IncreaseRaceLevelCompletedForStart();
  race.UpdateRaceState();
  // The start is asynchronous: this object holds the running call while WaitUntil lets the game go
  // on until it is done.
  const Started start(race.TryStartNewRaceAsync());
  tester.WaitUntil([&] { return start.IsDone(); });
  ASSERT_EQ(race.CurrentRaceState(), RaceState::Running);
  tester.Use("Race: End");
  race.UpdateRaceState();
  EXPECT_EQ(race.CurrentRaceState(), RaceState::Finished);

  tester.Use("Skip 1 Day");
  tester.Use("Skip 1 Hour");
  tester.Wait(1);
  EXPECT_EQ(Velmora::DateTimeWrapper::Today().YearMonthDay().day(), std::chrono::day(14));
  // 25 hours are 90000 seconds. Ending the week and the race leaves this total alone.
  EXPECT_EQ(tester.Get<SkippedTime>().seconds, 25 * 3600);
}

TEST(CheatsTest, CoinsAreTypedAndAStreakPopupIsShownForAnyDay) {
  Tester tester;
  tester.Use("Free Coins", 70);
  tester.Use("Paid Coins", 5);
  tester.Wait(1);
  EXPECT_EQ(tester.Text("currencyText"), "75");
  // The entry shows the free coins alone, 70 of the 75.
  EXPECT_EQ(tester.Get<CheatConsole>().Entry("Free Coins").Value(), 70);

  tester.Use("Streak - Current Day", 2);
  tester.Use("Streak - Show Popup");
  tester.TapWhenReady("StreakPopup/continueButton");
  tester.Wait(1);
  EXPECT_FALSE(tester.Find("StreakPopup"));
  EXPECT_EQ(tester.Coins(), 75);
}

TEST(CheatsTest, AnEventIsBroughtToOneLevelBeforeTheEndOfAPartOrOfAll) {
  Tester tester({.hasSeasonalEvents = true});
  tester.Use("Event: Complete");  // there is none yet
  tester.SkipTo(30);
  const EventsPersistent& event = tester.Get<EventsService>().Persistent;
  ASSERT_TRUE(event.IsEventActive());
  tester.Use("Event: Leave Last Level Of Part");
  EXPECT_EQ(event.GetNumOfCompletedLevels(), 8);
  tester.Use("Event: Leave Last Level");
  EXPECT_EQ(event.GetNumOfCompletedLevels(), 49);
  // 49 levels done leave one. They are numbered from 0, so 0 to 48 are complete and 49 is the last
  // one.
  EXPECT_FALSE(event.IsLevelComplete(49));
  tester.Use("Event: Complete");
  EXPECT_TRUE(event.IsEventFullyCompleted());
}

TEST(CheatsTest, AFullChestPays) {
  Tester tester;
  tester.SkipTo(30);
  const auto quest = [&] { return tester.Get<ChestQuestDataProvider>().ChestQuestData(); };
  tester.Use("Chest Quest: Leave Last Level");
  // The keys saved so far plus those of the level to come make up the full number, so one more win
  // fills the chest.
  EXPECT_EQ(quest().savedKeysCount + quest().distributedKeys.at(quest().completeLevelsCount),
            quest().averageKeysCount);

  const int hints = tester.Hints();
  tester.Use("Chest Quest: Complete");
  tester.Launch();
  tester.Tap("ChestQuestWidgetButton");
  tester.TapWhenReady("ChestQuestPopup/closeButton");
  EXPECT_EQ(tester.Hints(), hints + quest().hintsAmount);
}

TEST(CheatsTest, TwoDailyMonthsLackOneDayEachWithinTheYear) {
  // Counted are the days of the month up to today and the month before, each less one: 15 - 1 = 14
  // and 28 - 1 = 27. In January the month before lies in the old year and adds nothing, which
  // leaves 14.
  for (const auto& [date, days] :
       {std::pair{"2026-03-15 12:00", 14 + 27}, {"2026-03-31 12:00", 30 + 27}, {"2027-01-15 12:00", 14}}) {
    Tester tester({.date = date});
    tester.Use("Make Daily Month Almost Complete");
    EXPECT_EQ(tester.Get<DailyChallengeManager>().CalcTotalCompletedLevels(), days) << date;
  }
}

TEST(CheatsTest, EntriesChangeTheNumbersThatTheyName) {
  Tester tester;
  const auto record = [&]() -> auto& { return tester.User().UserData(); };
  auto& trivia = tester.Get<Trivia::TriviaProgressDataProvider>();
  // Progress and segment both get a value first, so the two resets have 4 levels and 3 characters
  // to take away.
  trivia.SetTotalLevelProgressIndexAndSave(4);
  tester.User().SetPlayerSegmentedID("abc");
  const auto level = [&] { return tester.User().LevelNum(); };
  const auto hints = [&] { return tester.Hints(); };
  const struct {
    const char* label;
    std::function<int()> read;
    int change;
  } cases[] = {
      {"Skip 1 Level", level, 1},
      {"Skip 5 Levels", level, 5},
      {"Skip 10 Levels", level, 10},
      {"Skip 100 Levels", level, 100},
      {"Add 10 Hints", hints, 10},
      {"Add 100 Hints", hints, 100},
      {"Add 1000 Hints", hints, 1000},
      {"Add 100 Category Hints", [&] { return record().boosterData->categoryHintsCount; }, 100},
      {"Add 100 Anagram Hints", [&] { return record().anagramData.anagramHintsCount; }, 100},
      {"Reset Player Segment", [&] { return static_cast<int>(record().segmentedId.size()); }, -3},
      {"Clear Trivia Progress", [&] { return trivia.TotalLevelProgress(); }, -4},
  };
  // Entries run one after another on the same player, so each is judged by the difference it makes
  // and not by a total.
  for (const auto& [label, read, change] : cases) {
    const int before = read();
    tester.Use(label);
    EXPECT_EQ(read() - before, change) << label;
  }

  tester.Use("Acquire All Rewards");
  // An empty list would let the loop pass without a check.
  ASSERT_THAT(tester.Get<GalleryConfigs>().Rewards(), Not(IsEmpty()));
  for (const auto& reward : tester.Get<GalleryConfigs>().Rewards())
    EXPECT_TRUE(tester.Get<GalleryServiceProxy>()->IsUnlocked(reward.id)) << reward.id;

  tester.Use("Minimal ECPM", 0.25);
  tester.Use("League Complete Levels", 12);
  tester.Wait(Engine::Loop::FrameTime);
  EXPECT_EQ(record().leagueData.completeLevelsCount, 12);
  tester.Kill();
  tester.Launch();
  EXPECT_EQ(tester.Get<SpecialOfferDataProvider>().SavedData().minimalEcpm, 0.25);
}

TEST(CheatsTest, TheAdEntriesReachTheirFormats) {
  Tester tester({.isOnline = true, .install = UseAllAds});
  tester.User().UpdateLevelId(30);
  const auto showsBanner = [&](const char* label, double value = 0) {
    tester.Use(label, value);
    tester.Wait(0.2);
    return tester.Find("TestBanner") != nullptr;
  };
  EXPECT_TRUE(showsBanner("Show Banner"));
  EXPECT_FALSE(showsBanner("Hide Banner"));
  tester.Use("Off Banner Ads", 1);
  EXPECT_FALSE(showsBanner("Show Banner"));

  std::vector<std::string> calls;
  const auto listening = tester.Get<Velmora::AdScript>().Called.Subscribe(
      [&](const std::string& call) { calls.push_back(call); });
  tester.Use("Off Rewarded Ads", 1);
  tester.Use("Off Interstitial Ads", 1);
  std::vector<bool> answers;
  // The lambda captures nothing and gets both objects as parameters: a coroutine's parameters live
  // in its frame, while captures live in the lambda object.
  const auto request = [](IAdsServiceFacade& ads, std::vector<bool>& shown) -> Engine::Task<> {
    shown.push_back(co_await ads.ShowRewardedVideoAsync({}));
    shown.push_back(co_await ads.ShowInterstitialAsync({}));
  };
  Engine::TaskScope work;
  work.Start(request(tester.Get<IAdsServiceFacade>(), answers));
  // With both formats off the rewarded video still answers true and the interstitial false. The
  // answers are there without a wait.
  EXPECT_THAT(answers, ElementsAre(true, false));
  tester.Use("Show Mediation Debugger");
  tester.Use("Disable profitable ads");
  EXPECT_THAT(calls,
              ElementsAre("mediation debugger", "selection: active true, profitable false, analytics true"));

  const auto& format = tester.Get<Velmora::AdScript>().formats.interstitial;
  // Entries take numbers, so the outcome is passed as the enum's underlying value.
  tester.Use("Interstitial: Outcome", std::to_underlying(Velmora::AdScript::Show::DisplayFailure));
  tester.Use("Interstitial: Revenue", 0.25);
  EXPECT_EQ(format.show, Velmora::AdScript::Show::DisplayFailure);
  EXPECT_EQ(format.revenue, 0.25);
}

TEST(CheatsTest, ARefusedConsentReachesTheAdsAndIsAskedForOnce) {
  std::string calls;
  PlayerSetup setup{.isOnline = true, .isDeveloper = true};
  setup.install = [&](Engine::ContainerBuilder& builder) {
    UseAllAds(builder);
    builder.Replace<Velmora::ConsentPlatform, TestConsent>();
    builder.OnBuilt([&](Engine::Container& services) {
      // Static, so that the subscription outlives this callback; a container built later puts its
      // own in this place.
      static Engine::Connection listening;
      listening =
          services.Get<Velmora::AdScript>().Called.Subscribe([&](const auto& call) { calls += call + "\n"; });
    });
  };
  Player player(setup);
  EXPECT_TRUE(player.WaitFor("TestConsentScreen"));
  player.Wait(20);
  EXPECT_THAT(calls, Not(HasSubstr("initialize"))) << "the start waits for the answer";
  player.Tap("refuseButton");
  player.WaitUntil([&] { return calls.contains("initialize"); });
  EXPECT_THAT(calls, HasSubstr("consent false"));
  player.Launch();
  player.Wait(3);
  EXPECT_FALSE(player.Find("TestConsentScreen"));
}

TEST(CheatsTest, AnAdSelectionRuleIsSentWithTheOthersAsTheTesterLeftThem) {
  struct Ads : AdsServiceFacadeNull {
    void SetAdvertisingSelectionConfig(const Velmora::AdsElementsCompareConfig& config) override {
      // The order here is the order of the four numbers in the steps below: active, profitable,
      // analytics, exclusion of networks.
      rules = {config.selectActiveAds, config.selectProfitable, config.showSelectAnalytics,
               config.isExcludeNetworksLogicActive};
    }
    std::vector<int> rules;
  } ads;
  Tester tester(
      {.install = [&](Engine::ContainerBuilder& builder) { builder.Replace<IAdsServiceFacade>(ads); }});
  // Each step changes one number and keeps what earlier steps left: after the first three the list
  // starts with 0, 0, 0. The fourth number is not touched by these entries and stays 1.
  const std::pair<const char*, std::vector<int>> steps[] = {
      {"Disable profitable ads", {1, 0, 1, 1}},    {"Disable select active ads", {0, 0, 1, 1}},
      {"Disable new ads analytics", {0, 0, 0, 1}}, {"Enable profitable ads", {0, 1, 0, 1}},
      {"Enable select active ads", {1, 1, 0, 1}},  {"Enable new ads analytics", {1, 1, 1, 1}},
  };
  for (const auto& [label, rules] : steps) {
    tester.Use(label);
    EXPECT_EQ(ads.rules, rules) << label;
  }
}

TEST(CheatsTest, NotificationAndHapticsReachTheDevice) {
  struct Center : Velmora::NotificationCenter {
    int Send(const Velmora::LocalNotification& notification, const std::string&) override {
      last = notification;
      return 1;
    }
    Velmora::LocalNotification last;
  } center;
  Tester tester({.install = [&](Engine::ContainerBuilder& builder) {
    builder.Replace<Velmora::NotificationCenter>(center);
    builder.Replace<IHapticsService, RecordingHaptics>();
  }});
  tester.Use("Fire Notification");
  EXPECT_EQ(center.last.title + '/' + center.last.text, "Test Notify/Body text");
  EXPECT_EQ(center.last.delay, std::chrono::seconds(5));

  // The container made this recorder from its type, so the test has to fetch it from there, unlike
  // the notification center that it owns itself.
  auto& played = dynamic_cast<RecordingHaptics&>(tester.Get<IHapticsService>()).last;
  // 99 matches no type and has to end up as None.
  for (const auto& [number, type] : {std::pair{3, HapticsType::Failure}, {99, HapticsType::None}}) {
    played.clear();
    tester.Use("Haptics Feedback Type", number);
    tester.Use("Play Haptics Feedback");
    EXPECT_THAT(played, ElementsAre(Key(type)));
  }
}

TEST(CheatsTest, AClearedLoginTokenKeepsItsRefreshToken) {
  LocalBackend backend;
  Tester tester({.isOnline = true, .backend = &backend});
  const auto& session = tester.Get<Velmora::IUserService>();
  ASSERT_TRUE(tester.WaitUntil([&] { return session.IsAuthorized(); }));
  // A copy, so that it still holds the old token after the entry has run.
  const std::string refreshToken = session.Token().refreshToken;
  tester.Use("Clear Login Token");
  EXPECT_EQ(session.Token().accessToken, "null");
  EXPECT_EQ(session.Token().refreshToken, refreshToken);
}

TEST(CheatsTest, EveryEntryButTheCrashesRunsWithoutAnError) {
  Tester tester;
  // Whatever reaches the error stream from here on is collected and makes the final comparison
  // fail.
  testing::internal::CaptureStderr();
  for (auto& section : tester.Get<CheatConsole>().Sections()) {
    for (CheatEntry& entry : section.entries) {
      if (entry.Label().ends_with("Crash")) continue;
      entry.Use(entry.Value());
      // An entry may start a change of screen; the next one begins only after that has ended and
      // the menu is back.
      if (!tester.Notifier().IsChangingState()) continue;
      tester.WaitForTransition();
      tester.GoToMenu();
    }
  }
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

}  // namespace
}  // namespace Tilvane
