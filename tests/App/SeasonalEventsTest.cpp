/*
 * Plays seasonal events through the menu, the event's screen and its levels, with the clock, the
 * configuration and the ads under the tests' control. ComeToMenu prepares a player and relaunches,
 * and Begin goes on through the start popup and its tutorial to the event's screen. From there
 * helpers tap, swipe and win stages, or edit the saved event data to skip most of the levels. The
 * tests then compare the screen, the saved data and the analytics events. Later ones cover the
 * places where the end can catch a player, the rules for starting and ending, the level content
 * and the shipped calendar.
 */
#include <gmock/gmock.h>
#include <set>

#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Widgets/PagedScroll.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Puzzle/Pause/PauseScreen.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/LiveConfigs.h"
#include "Support/MenuPlayer.h"
#include "Support/ScriptedAds.h"

namespace Tilvane {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Change = std::function<void(Config::RemoteConfigs&)>;

constexpr const char* Kites = "27_Kites";
constexpr const char* Reef = "27_Reef";
// The end date 30.06.2027 is itself still part of the event, so this is the first minute without
// it.
constexpr const char* DayAfterKites = "2027-07-01 00:00";

class FailingAds : public ScriptedAds {
 public:
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override {
    // This is a coroutine, so the exception goes to its task and meets the code that awaits the
    // ad.
    if (isFailing) throw std::runtime_error("No ad.");
    co_return co_await ScriptedAds::ShowInterstitialAsync(std::move(payload));
  }
  bool HasPlayerEnoughProgressForAds() const override { return !isForBeginner; }
  bool isFailing = false, isForBeginner = false;
};

// A player on level 30 in the last days of the kites. The reef follows after a break of two days, the harvest
// after another one.
class SeasonalEventsTest : public testing::Test {
 protected:
  void ComeToMenu(const Change& change = [](auto&) {}, std::string assets = ShippedAssets()) {
    // Takes a copy of change, so the function handed to the setup does not depend on the
    // argument's lifetime.
    const auto configure = [change](Config::RemoteConfigs& configs) {
      configs.application.skipMenuOnFirstLaunch = false;
      configs.currencyData.enableDailyReward = false;
      configs.booksData.enabled = false;
      configs.pictureLevelsData.pictureModeEnabled = false;
      configs.rateUsData = {};
      configs.eventsConfig.events = {{{Kites, "01.05.2027", "30.06.2027"}, 3},
                                     {{Reef, "03.07.2027", "31.08.2027"}, 3},
                                     {{"27_Harvest", "03.09.2027", "31.10.2027"}, 3}};
      // Runs last, so that a test can override any of the values above.
      change(configs);
    };
    player.emplace(PlayerSetup{.date = "2027-06-28 12:00",
                               .hasSeasonalEvents = true,
                               .assets = std::move(assets),
                               .configure = configure,
                               .install = ads.Installer()});
    player->User().UpdateLevelId(30);
    player->User().CompleteFirstTutorial(false);
    player->User().CompleteSecondTutorial(false);
    // The level and the finished tutorials are set on a game that is already running; the relaunch
    // brings up the menu for a player who has them.
    Relaunch();
  }
  void Begin(const Change& change = [](auto&) {}) {
    ComeToMenu(change);
    Tap("EventStartedPopup/continueButton");
    // The tutorial's three pages share one button name, so the same tap is repeated.
    for (int page = 0; page < 3; ++page) Tap("EventTutorialPopup/continueButton");
  }
  void Relaunch() {
    player->Launch();
    Settle();
  }
  // The short waits on both sides give a transition time to begin and its result time to appear.
  // Tutorials are then clicked away, as they could cover the next button.
  void Settle() {
    player->Wait(0.3);
    player->WaitForTransition();
    player->Wait(0.3);
    while (player->TryTap("next")) player->Wait(0.3);  // the board's tutorials
  }
  void Tap(std::string_view button) {
    // A failed ASSERT leaves only this helper; the calling test goes on with the failure recorded.
    ASSERT_TRUE(player->WaitFor(button)) << button;
    // The button can already be found while its screen is still moving in, so that has to end
    // before the tap.
    Settle();
    player->Tap(button);
    Settle();
  }
  void Swipe(float distance) {
    // Centres the path on the carousel: for -700 the finger goes from 350 right of the middle to
    // 350 left of it, in six steps.
    const Engine::Vec2 from = player->Find("carousel")->CanvasRect().Center() - Engine::Vec2{distance / 2, 0};
    player->Press(from);
    for (int step = 1; step <= 6; ++step) {
      player->MoveTo(from + Engine::Vec2{distance * static_cast<float>(step) / 6, 0});
      player->Wait(0.02);
    }
    player->Lift();
    player->Wait(1);
  }

  // Leaves only the last stage of the last of these levels to win, and shows the event's screen anew.
  void AlmostComplete(int levels) {
    for (int level = 0; level < levels; ++level) {
      // With levels = 9, levels 0 to 7 get all their stages and status 1, while level 8 gets one
      // stage less than it has and status 0.
      Data().LevelsStages()[level] = StagesOf(level) - (level + 1 < levels ? 0 : 1);
      Data().LevelsStatuses()[level] = level + 1 < levels ? 1 : 0;
    }
    // Has to follow the edited statuses. With levels = 25 the first 24 are complete, which
    // includes the nine of part 0, so the current part becomes 1.
    Data().currentPart = Events().Persistent.GetNumOfCompletedParts();
    // Leaving and coming back makes the screen show the data edited above.
    Tap("EventScreen/back");
    Tap("eventsBanner");
  }
  // Such a level can be left half won, which several tests rely on. Without one, at() in StagesOf
  // throws and ends the search.
  int FirstLevelWithStages() {
    int level = 0;
    while (StagesOf(level) < 2) ++level;
    return level;
  }
  void TapCell(int index) {
    // The index counts within the page in sight, so it equals the level's own index only on the
    // first page.
    player->Tap(*Carousel().Page(Carousel().CurrentPage()).Get("cells").Children()[index]);
  }
  void WinStage() {
    Settle();
    player->Tap("pause");
    // Calls the pause screen's win handler directly, so a level must be open, but no move is
    // played.
    player->TheGame().Scene().Root().Get<PauseScreen>("PauseScreenWithAudio").WinButtonClick();
    ASSERT_TRUE(player->WaitFor("WinScreen"));
    Settle();
  }

  EventsService& Events() { return player->Get<EventsService>(); }
  Record::EventsData& Data() { return player->User().UserData().eventsData; }
  PagedScroll& Carousel() { return *player->Find("carousel")->Find<PagedScroll>(); }
  int StagesOf(int level) { return Events().LevelContainer.LevelsData().at(level).StagesNum(); }
  int Hints() { return player->User().UserData().boosterData->colorHintsCount; }
  int Coins() { return player->Get<CurrencyService>().Core().Balance(); }
  std::vector<std::string>& Pictures() { return player->User().UserData().rewardsGalleryData.rewardIds; }

  // Declared before the player, whose game uses these ads, and therefore destroyed after it.
  FailingAds ads;
  std::optional<MenuPlayer> player;
};

TEST_F(SeasonalEventsTest, TheStartIsAnnouncedAndReportedOnce) {
  Begin();
  EXPECT_EQ(player->Text("eventNameText"), "Kite festival");
  // From noon on 28 June to midnight after 30 June are 2 days 12 hours. A few seconds have passed,
  // so the hours shown are 11.
  EXPECT_EQ(player->Text("countdownTimer"), "2 d 11 h");
  Relaunch();
  EXPECT_FALSE(player->Find("EventStartedPopup"));
  Tap("eventsBanner");
  EXPECT_FALSE(player->Find("EventTutorialPopup"));
  Tap("EventScreen/tutorial");
  EXPECT_TRUE(player->Find("EventTutorialPopup"));
  // ElementsAre with a single element also proves that the relaunch did not send the event again.
  EXPECT_THAT(player->Events().Of("g_liveops_start"),
              ElementsAre("liveops_id='27_Kites' start_date='2027/05/01' end_date='2027/06/30' "
                          "placement='event_popup'"));
  // The same 60 hours are 216000 seconds, less the few already played; the cut-off number accepts
  // 215990 to 215999.
  EXPECT_THAT(
      player->Events().Of("g_liveops_phase_start"),
      ElementsAre(AllOf(HasSubstr("stage_num=9 phase_num=1 time_left=21599"), HasSubstr("hint_amount=2"))));
  EXPECT_THAT(player->Events().Of("g_screen_show").back(),
              AllOf(HasSubstr("'liveops'"), HasSubstr("'main'")));
}

TEST_F(SeasonalEventsTest, StagesFollowEachOtherAndLeaveTheOrdinaryLevelAlone) {
  Begin();
  const int level = FirstLevelWithStages();
  // The first picture has nine levels, so below 9 the level's index is also its cell on the first
  // page.
  ASSERT_LT(level, 9);
  TapCell(level);
  ads.isForBeginner = true;
  Tap("greenButton");
  // A beginner enters the first stage without an ad; once the flag is off, the move to the next
  // stage shows one.
  EXPECT_THAT(ads.interstitials, IsEmpty());
  ads.isForBeginner = false;
  player->Wait(11);
  EXPECT_EQ(Events().Persistent.GetNumOfSecondsInPart(0), 10);
  WinStage();
  // One stage won out of n is saved as 1 / n, for instance 0.5 for a level of two.
  EXPECT_FLOAT_EQ(Data().LevelsStatuses()[level], 1.0f / static_cast<float>(StagesOf(level)));
  EXPECT_FALSE(player->Find("event-reward"));

  Tap("next-level");
  EXPECT_EQ(ads.interstitials.back().placement, "events_screen");
  // The ad's level order counts from 1, the index from 0.
  EXPECT_EQ(ads.interstitials.back().levelOrder, level + 1);
  EXPECT_THAT(player->Events().Of("g_start_level").back(),
              AllOf(HasSubstr("'events_win'"), HasSubstr("'new'")));
  for (const char* button : {"pause", "askRestartButton", "restartButton"}) Tap(button);
  EXPECT_THAT(player->Events().Of("g_start_level").back(),
              AllOf(HasSubstr("'restart'"), HasSubstr("'continue'")));
  for (const char* button : {"pause", "mainButton"}) Tap(button);
  TapCell(level);
  EXPECT_EQ(player->Text("greenButtonLabel"), "Continue");

  Tap("greenButton");
  // Starts at 1 because stage 0 is already won. With three stages it runs for 1 and 2, and only
  // the win of stage 2 shows the reward.
  for (int stage = 1; stage < StagesOf(level); ++stage) {
    WinStage();
    EXPECT_EQ(player->Find("event-reward") != nullptr, stage + 1 == StagesOf(level));
    Tap("next-level");
  }
  EXPECT_TRUE(player->Find("EventScreen"));
  EXPECT_EQ(Events().Persistent.GetNumOfCompletedLevels(), 1);
  // The finished level leaves no progress of its own behind, and the player's ordinary level is
  // still 30.
  EXPECT_THAT(Data().eventLevels, IsEmpty());
  EXPECT_EQ(player->User().LevelNum(), 30);
}

TEST_F(SeasonalEventsTest, ALevelOfOneStageIsTitledWithItsNumberInTheEvent) {
  Begin();
  ASSERT_EQ(StagesOf(0), 1);
  Tap("greenButton");
  EXPECT_EQ(player->Text("title"), "Level 1");
}

TEST_F(SeasonalEventsTest, EachPictureHintAndCoinArrivesOnceWhereverTheGameIsKilled) {
  Begin();
  // The levels are totals over the whole event, so the parts have 9, 16 and 25 levels. The second
  // number is the hints paid for the part.
  const std::tuple<int, int, std::string> parts[] = {{9, 2, "EventPictureCompletedPopup/continueButton"},
                                                     {25, 3, "EventPictureCompletedPopup/continueButton"},
                                                     {50, 5, "EventFullyCompletedPopup/continueButton"}};
  for (int part = 0; const auto& [levels, prize, button] : parts) {
    AlmostComplete(levels);
    Tap("greenButton");
    // The stocks before the win are what a kill that comes too early must leave untouched.
    const int hints = Hints(), coins = Coins();
    int coinsAfterWin = 0;
    std::set<std::string> outcomes;
    // The first function plays from the win to the closed popup; the second checks what the player
    // finds after a kill on the way.
    player->KillAtEveryFrame(
        [&] {
          WinStage();
          coinsAfterWin = Coins();
          Tap("next-level");
          Tap(button);
        },
        [&] {
          Settle();
          const bool isWon = Events().Persistent.IsLevelComplete(levels - 1),
                     isWaiting = player->Find(button);
          // A popup that is still waiting is answered first, so the checks below expect the same
          // payment whether it came before the kill or after it.
          if (isWaiting) Tap(button);
          // The bool counts as 0 or 1. In the second round, part is 1, so a win gives two pictures
          // and three more hints, and no win leaves one picture and the old hints.
          EXPECT_EQ(std::ssize(Pictures()), part + isWon);
          EXPECT_EQ(Hints(), hints + (isWon ? prize : 0));
          EXPECT_EQ(Coins(), isWon ? coinsAfterWin : coins);
          outcomes.insert(isWaiting ? "waiting" : isWon ? "paid" : "not won");
        });
    EXPECT_GT(coinsAfterWin, coins);
    // Proves that kills fell both before and after the popup was answered; "not won" may occur too
    // but is not required.
    EXPECT_THAT(outcomes, testing::IsSupersetOf({"paid", "waiting"}));
    // After the first two parts the event is entered again from the menu. After the third its
    // banner is gone, as checked below.
    if (++part < 3) Tap("eventsBanner");
  }
  EXPECT_THAT(Pictures(), ElementsAre("event_27_Kites_0", "event_27_Kites_1", "event_27_Kites_2"));
  EXPECT_FALSE(player->Find("eventsBanner"));
  EXPECT_EQ(player->Events().Of("g_liveops_phase_start").size(), 3);
  EXPECT_EQ(player->Events().Of("g_liveops_phase_finish").size(), 3);

  player->SetDate(DayAfterKites);
  Relaunch();
  EXPECT_FALSE(player->Find("EventEndedPopup"));
  // Sent once despite all the kills, with the prizes 2 + 3 + 5 as the hint amount.
  EXPECT_THAT(player->Events().Of("g_liveops_finish"),
              ElementsAre(AllOf(HasSubstr("result='win' stage_num=50 phase_num=3"),
                                HasSubstr("hint_amount=10 time_left="))));
}

struct Ending {
  const char* name;
  // Zero opens a level of several stages instead, with its first stage still to be won.
  int levelsAlmostComplete;
  std::vector<const char*> before;  // taps, or "win" and "time"
  std::vector<const char*> after;   // at most two taps
};

class EventEndingTest : public SeasonalEventsTest, public testing::WithParamInterface<Ending> {
 protected:
  void GoThere() {
    if (const int levels = GetParam().levelsAlmostComplete) {
      AlmostComplete(levels);
    } else {
      TapCell(FirstLevelWithStages());
    }
    for (const std::string_view step : GetParam().before) {
      if (step == "win") {
        WinStage();
      } else if (step == "time") {
        Record::LevelData& level = *player->User().LevelData();
        // The limit is changed in the saved level, so the level is left and opened again to play
        // with one second on the clock.
        level.limitationTimeLimitInitial = level.limitationTimeLimit = 1;
        for (const char* button : {"pause", "mainButton", "greenButton"}) Tap(button);
        ASSERT_TRUE(player->WaitFor("OutOfTimePopup"));
      } else {
        Tap(step);
      }
    }
  }
};

TEST_P(EventEndingTest, TheMenuIsAtMostTwoTapsAway) {
  Begin();
  GoThere();
  player->SetDate(DayAfterKites);
  // Gives the running game just over a second to notice the new date before the first tap.
  player->Wait(1.1);
  for (const char* button : GetParam().after) Tap(button);
  EXPECT_TRUE(player->WaitFor("MainMenuScreen"));
  EXPECT_EQ(Data().lastEventId, Kites);
  // Unlike the report of a win, that of a lost event carries no time left.
  EXPECT_THAT(player->Events().Of("g_liveops_finish"),
              ElementsAre(AllOf(HasSubstr("result='lose'"), Not(HasSubstr("time_left")))));
}

// AfterAStage wins the first of several stages, AfterALevel the last stage of level 0, and
// InARewardPopup the ninth level, which completes a picture. That case has two popups to close,
// the reward and then the end.
INSTANTIATE_TEST_SUITE_P(
    , EventEndingTest,
    testing::Values(Ending{"OnItsScreen", 0, {}, {"EventEndedPopup/continueButton"}},
                    Ending{"InALevel", 0, {"greenButton"}, {"pause", "mainButton"}},
                    Ending{
                        "BeforeARestart", 0, {"greenButton", "pause"}, {"askRestartButton", "restartButton"}},
                    Ending{"OutOfTime", 1, {"greenButton", "time"}, {"OutOfTimePopup/restartButton"}},
                    Ending{"AfterAStage", 0, {"greenButton", "win"}, {"next-level"}},
                    Ending{"AfterALevel", 1, {"greenButton", "win"}, {"next-level"}},
                    Ending{"InARewardPopup",
                           9,
                           {"greenButton", "win", "next-level"},
                           {"EventPictureCompletedPopup/continueButton", "EventEndedPopup/continueButton"}}),
    [](const auto& info) { return info.param.name; });

TEST_F(SeasonalEventsTest, ATapInTheSecondOfTheEndIsAnsweredByIt) {
  Begin();
  ConsoleLines console;
  player->SetDate(DayAfterKites);
  // No time passes between the new date and this tap, so it meets a screen that still shows the
  // old event. The empty console shows that nothing was reported on the way.
  player->Tap("greenButton");
  EXPECT_TRUE(player->WaitFor("EventEndedPopup", 0.5));
  EXPECT_EQ(console.Take(), "");
}

TEST_F(SeasonalEventsTest, ARewardThatOutlivesItsEventIsThatOfItsOwnPart) {
  Begin();
  AlmostComplete(9);
  Tap("greenButton");
  // The event ends while its ninth level is still being played, and the win must count all the
  // same.
  player->SetDate(DayAfterKites);
  WinStage();
  const int hints = Hints();
  Tap("next-level");
  ASSERT_EQ(player->Text("hintsCountText"), "2");
  LiveConfigs(*player).eventsConfig.hints = {7, 8, 9};  // a new configuration has arrived
  Tap("EventPictureCompletedPopup/continueButton");
  // Pays the 2 that the popup showed, not the 7 that the configuration holds by now.
  EXPECT_EQ(Hints(), hints + 2);
  Tap("EventEndedPopup/continueButton");
  EXPECT_FALSE(player->Find("eventsBanner"));

  // The next event is announced until it begins.
  player->ReloadMenu();
  // The reef begins on 3 July at midnight, two days after the date set above, less the seconds
  // that have passed.
  EXPECT_EQ(player->Text("comingSoonCountdownTimer"), "1 d 23 h");
  player->SetDate("2027-07-03 00:00");
  player->Wait(1.5);
  Tap("eventsBanner");
  Tap("EventStartedPopup/continueButton");
  EXPECT_EQ(player->Text("eventNameText"), EventsSettings::GetEventNameLocalized(Reef));
  EXPECT_EQ(Events().Persistent.GetNumOfCompletedLevels(), 0);
  player->SetDate("2027-09-01 00:00");
  Tap("EventEndedPopup/continueButton");
  EXPECT_TRUE(player->Find("MainMenuScreen"));
}

TEST_F(SeasonalEventsTest, AnEventThatIsWithdrawnTakesItsScreenWithIt) {
  Begin();
  // A reference to the configuration in use, so each change below reaches the running game without
  // a relaunch.
  Config::EventsConfig& live = LiveConfigs(*player).eventsConfig;
  live.locale = {"DE"};
  EXPECT_TRUE(player->WaitFor("MainMenuScreen"));
  Settle();
  live.locale = {"EN"};
  player->ReloadMenu();
  // With the language back, the banner leads straight to the event's screen again, so that
  // emptying the list can be tried from there.
  Tap("eventsBanner");
  live.events.clear();
  EXPECT_TRUE(player->WaitFor("MainMenuScreen"));
}

TEST_F(SeasonalEventsTest, ALevelWhoseNewContentHasFewerStagesCanStillBeWon) {
  Begin();
  const int level = FirstLevelWithStages();
  // The save now claims as many won stages as the level has, yet a status below 1. Opening it must
  // still offer a stage whose win completes it.
  Data().LevelsStages()[level] = StagesOf(level);  // of one more
  Data().LevelsStatuses()[level] = 0.75f;
  TapCell(level);
  Tap("greenButton");
  WinStage();
  EXPECT_TRUE(Events().Persistent.IsLevelComplete(level));
}

TEST_F(SeasonalEventsTest, AnEventThatFollowsAtOnceTakesThePlayerOffTheOldScreen) {
  Begin([](auto& configs) { configs.eventsConfig.events[1].startDate = "01.07.2027"; });
  player->SetDate(DayAfterKites);
  Tap("EventStartedPopup/continueButton");
  Tap("greenButton");
  // The level's id shows that the button opens a level of the new event, not one of the kites.
  EXPECT_THAT(player->User().LevelData()->levelUniqId, HasSubstr("Reef"));
}

TEST_F(SeasonalEventsTest, AnOutdatedBannerIsRefreshedWithoutUsingUpTheUpdatePrompt) {
  Begin([](auto& configs) {
    configs.eventsConfig.events[1].startDate = "01.07.2027";
    configs.softUpdate.enabled = true;
    configs.softUpdate.requiredVersion.major = 999;
    configs.softUpdate.hoursInterval = 24;  // the first launch has shown it
  });
  Tap("EventScreen/back");
  // Moves on by more than the 24 hours of the interval, so the update prompt is due again while
  // the menu still shows the old banner.
  player->SetDate(DayAfterKites);
  Tap("eventsBanner");
  EXPECT_EQ(player->Text("eventsBanner/title"), EventsSettings::GetEventNameLocalized(Reef));
  Tap("EventStartedPopup/continueButton");
  Tap("EventScreen/back");
  // Refreshing the banner must leave the prompt for the next real return to the menu.
  EXPECT_TRUE(player->Find("ForceUpdatePopup"));
}

TEST_F(SeasonalEventsTest, ASecondRewardPaysTheFirstWhosePopupThenPaysNothing) {
  Begin();
  const int hints = Hints();
  // Twenty-five finished levels are enough for the first two parts, so two rewards are due in a
  // row.
  std::fill_n(Data().LevelsStatuses().rbegin(), 25, 1);  // any levels count
  EventRewardProcessor& rewards = Events().EventRewardProcessor;
  EXPECT_EQ(rewards.TrySettleCurrentPart(), 0);
  Engine::TaskScope popup;
  // The processor is passed as a parameter because the lambda is a temporary: a capture would be
  // gone while the coroutine still waits for the popup.
  popup.Start([](EventRewardProcessor& of) -> Engine::Task<> { co_await of.TryProcessReward(); }(rewards));
  // Settling part 1 pays the two hints of part 0, whose popup is still open. The three of part 1
  // stay pending, so the total rises by 2 and not by 5.
  EXPECT_EQ(rewards.TrySettleCurrentPart(), 1);
  EXPECT_EQ(rewards.TrySettleCurrentPart(), std::nullopt);
  EXPECT_EQ(Hints(), hints + 2);
  Tap("EventPictureCompletedPopup/continueButton");
  // Closing the popup of part 0 must not pay its two hints a second time.
  EXPECT_EQ(Hints(), hints + 2);
  EXPECT_EQ(Data().eventRewardData->partIndex, 1);

  // Lost pictures return at the start, even one that ends the event.
  Pictures().clear();
  player->User().Save();
  // The kites are over and the reef has begun by this date, so the start has to restore pictures
  // of an event that is no longer current.
  player->SetDate("2027-07-04 08:00");
  Relaunch();
  EXPECT_THAT(Pictures(), ElementsAre("event_27_Kites_0", "event_27_Kites_1"));
}

TEST_F(SeasonalEventsTest, TheButtonFollowsThePictureInSight) {
  Begin();
  // Levels 0 to 10 are complete and level 11 lacks its last stage, so the second picture is the
  // current one.
  AlmostComplete(12);
  EXPECT_EQ(Carousel().CurrentPage(), 1);
  // A swipe to the left brings up the picture after the current one, where there is nothing to
  // play yet.
  Swipe(-700);
  EXPECT_EQ(player->Text("greenButtonLabel"), "(hidden)");
  Swipe(700);
  Swipe(300);  // not far enough
  EXPECT_EQ(Carousel().CurrentPage(), 1);
  Swipe(700);
  EXPECT_EQ(player->Text("greenButtonLabel"), "Next picture");
  // The first tap returns from the finished picture to the current one, and the second opens its
  // unfinished level, index 11.
  Tap("greenButton");
  Tap("greenButton");
  EXPECT_THAT(Data().eventLevels, ElementsAre(testing::Key(11)));
}

TEST_F(SeasonalEventsTest, AOnePartEventIsOnePictureOfTwentyFiveLevels) {
  Begin([](auto& configs) { configs.eventsConfig.events[0].parts = 1; });
  AlmostComplete(25);
  EXPECT_EQ(Carousel().PageCount(), 1);
  Tap("greenButton");
  WinStage();
  EXPECT_EQ(player->Find("event-reward")->Get<Engine::Image>("event-reward-image").Address(),
            "gallery/EventPicture_Kites_0");
  Tap("next-level");
  EXPECT_TRUE(player->Find("EventFullyCompletedPopup/sprite1"));
  EXPECT_EQ(player->Text("hintsCountText"), "5");
  EXPECT_EQ(player->Text("greenButtonLabel"), "(hidden)");
  // The win is reported as soon as the last level is done, without waiting for the end date.
  EXPECT_THAT(player->Events().Of("g_liveops_finish"),
              ElementsAre(HasSubstr("'win' stage_num=25 phase_num=1")));
}

TEST_F(SeasonalEventsTest, NeitherAFailedTutorialNorAFailedAdKeepsThePlayerFromALevel) {
  ChangedAssets assets;
  assets.Remove("EventTutorialPopup");
  ComeToMenu([](auto&) {}, assets.Path());
  ConsoleLines console;
  Tap("EventStartedPopup/continueButton");
  ads.isFailing = true;
  Tap("greenButton");
  EXPECT_TRUE(player->Find("field"));
  EXPECT_THAT(console.Take(), AllOf(HasSubstr("EventTutorialPopup"), HasSubstr("No ad.")));
  // The player belongs to the fixture and would outlive the local assets that its game was started
  // with.
  player.reset();
}

TEST_F(SeasonalEventsTest, TheConfigurationDecidesWhatStartsAndWhatEnds) {
  ComeToMenu();
  using Schedule = Config::EventsConfig;
  // Each row says whether the event starts for a player without one and whether it goes on for a
  // player already in it. The player is on level 30, so a limit of 29 admits them and 30 does not.
  // A null result means that no finish is reported.
  const struct {
    const char* what;
    void (*change)(Schedule&);
    bool starts, goesOn;
    const char* result;
  } cases[] = {
      {"as it is", [](Schedule&) {}, true, true, nullptr},
      {"level just reached", [](Schedule& c) { c.availableAfterLevel = 29; }, true, true, nullptr},
      {"level not reached", [](Schedule& c) { c.availableAfterLevel = 30; }, false, true, nullptr},
      {"last day", [](Schedule& c) { c.events[0].endDate = "28.06.2027"; }, true, true, nullptr},
      {"first of two", [](Schedule& c) { c.events[1].startDate = "01.06.2027"; }, true, true, nullptr},
      {"clock set back", [](Schedule& c) { c.events[0].startDate = "29.06.2027"; }, false, true, nullptr},
      {"other language", [](Schedule& c) { c.locale = {"en"}; }, false, true, nullptr},
      {"over", [](Schedule& c) { c.events[0].endDate = "27.06.2027"; }, false, false, "'lose'"},
      {"bad date", [](Schedule& c) { c.events[0].endDate = "30.6.27"; }, false, false, "'lose'"},
      {"switched off", [](Schedule& c) { c.enabled = false; }, false, false, "'abort'"},
      {"removed", [](Schedule& c) { c.events.clear(); }, false, false, nullptr},
      {"no picture", [](Schedule& c) { c.events[0].idTitle = "99_Kites"; }, false, false, nullptr},
  };
  Schedule& live = LiveConfigs(*player).eventsConfig;
  const Schedule original = live;
  const ConsoleLines console;
  for (const auto& [what, change, starts, goesOn, result] : cases) {
    SCOPED_TRACE(what);
    // The assignment yields live itself, so change edits the configuration in use, freshly reset
    // from the row before.
    change(live = original);
    for (const bool wasActive : {false, true}) {
      Data() = {};
      Data().currentEventId = wasActive ? Kites : "";
      if (wasActive) Data().LevelsStatuses()[0] = 1;
      // Clears what the earlier pass sent, so the finishes counted after the loop come from the
      // pass with an active event.
      player->Events().all.clear();
      Events().Activator.UpdateEvents();
      EXPECT_EQ(Data().currentEventId, (wasActive ? goesOn : starts) ? Kites : "");
    }
    const auto finishes = player->Events().Of("g_liveops_finish");
    ASSERT_EQ(finishes.size(), result ? 1 : 0);
    if (result) EXPECT_THAT(finishes[0], HasSubstr(result));
  }

  live = original;
  Data() = {};
  // The reef has not begun on 28 June while the kites are running, so the saved event is replaced.
  Data().currentEventId = Reef;  // started by a clock that ran ahead
  Events().Activator.UpdateEvents();
  EXPECT_EQ(Data().currentEventId, Kites);
  player->SetDate("2020-01-01 00:00");  // the clock's battery is empty
  Events().Activator.UpdateEvents();
  // No event fits the year 2020, and the one in progress is kept.
  EXPECT_EQ(Data().currentEventId, Kites);
}

TEST_F(SeasonalEventsTest, TheScreenIsRefusedWithoutAnEvent) {
  ComeToMenu([](auto& configs) { configs.eventsConfig.enabled = false; });
  player->Notifier().RequestEvents({});
  Settle();
  EXPECT_TRUE(player->Find("MainMenuScreen"));
}

TEST(EventLevelContainerTest, StagesAreSortedAndDamagedContentIsNoEvent) {
  const auto stage = [](const char* uuid, int level, int number) {
    return Velmora::ToJson(
        LevelInfo{.uuid = uuid, .levelNumber = level, .stageNumber = number, .cells = {{}}});
  };
  ChangedAssets assets;
  assets.Write("EventsLevelsContainer", R"({"LocalLevels": [
      {"LocaleId": "EN", "Theme": "Kites", "LevelDataRef": "library", "LevelMapRef": "map"},
      {"LocaleId": "EN", "Theme": "Reef", "LevelDataRef": "library", "LevelMapRef": "damaged"}]})");
  // Deliberately out of order: "a" is stage 7 and "c" stage 3 of level 2, so sorting puts "a"
  // second. Levels are numbered from 1 here and from 0 in the container.
  assets.Write("library", "[" + stage("a", 2, 7) + "," + stage("b", 1, 1) + "," + stage("c", 2, 3) + "," +
                              stage("unused", 3, 1) + R"(,{"uuid": "empty"}])");
  // "missing" has no entry in the library and is skipped, while "unused" is not in the map and
  // adds no level.
  assets.Write("map", R"(["a", "missing", "b", "c"])");
  // One entry without level data is enough to leave the whole event without levels, although "b"
  // is sound.
  assets.Write("damaged", R"(["b", "empty"])");
  Player player(assets.Path());
  auto& levels = player.Get<EventLevelContainer>();
  // The second round parses the kites again after the damaged event, which must not have left
  // anything behind.
  for (int time = 0; time < 2; ++time) {
    levels.TryParseLevels(Kites);
    EXPECT_THAT(levels.LevelsData(), ElementsAre(testing::Key(0), testing::Key(1)));
    EXPECT_EQ(levels.GetLoadedLevelEventId(), Kites);
    // Only indexes 0 and 1 exist, so 2 is refused.
    EXPECT_FALSE(levels.TryLoadLevel(Kites, 2, 1));
    ASSERT_TRUE(levels.TryLoadLevel(Kites, 1, 1));
    EXPECT_EQ(levels.GetLoadedLevel().stages[1].uuid, "a");

    levels.TryParseLevels(Reef);
    EXPECT_THAT(levels.LevelsData(), IsEmpty());
    EXPECT_EQ(levels.GetLoadedLevelEventId(), "");
    EXPECT_EQ(levels.GetLoadedLevel().stages[1].uuid, "a") << "the level in play";
  }
}

TEST_F(SeasonalEventsTest, EveryShippedDayHasAnEventThatStarts) {
  Player shipped({.date = "2026-12-01 00:00", .hasSeasonalEvents = true});
  shipped.Get<UserDataProvider>().UpdateLevelId(30);
  EventsService& events = shipped.Get<EventsService>();
  // 31 days of December 2026, 365 of 2027 and 366 of the leap year 2028 make 762.
  for (int day = 0; day < 762; ++day) {  // to the end of 2028
    // Has to run before the checks of each day, as it ends the old event and starts the next one.
    events.Activator.UpdateEvents();
    ASSERT_TRUE(events.Activator.IsEventActiveAndTimeValid()) << day;
    ASSERT_EQ(events.LevelContainer.LevelsData().size(), 50) << day;
    shipped.SkipTime(std::chrono::days(1));
  }
}

}  // namespace
}  // namespace Tilvane
