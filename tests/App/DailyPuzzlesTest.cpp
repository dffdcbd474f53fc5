/*
 * Plays the daily puzzles from the menu and the calendar through stages, ads, restarts and
 * rewards, and checks the screens, the analytics events and the saved record. DailyPlayer wraps
 * these steps in helpers that wait for transitions and unblocked input before they go on, so most
 * tests read as a list of taps. SlowAds can hold a video open or run a hook while a daily level is
 * starting, which lets tests leave a screen, spoil data or throw in between. The last test plays a
 * whole month, mostly without screens, and kills the game at chosen points to compare stages with
 * coins.
 */
#include <gmock/gmock.h>
#include <thread>

#include "Engine/Templates/Templates.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Ring.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Modes/Daily/DailyChallengeLevelsContainer.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Modes/DailyScreens/DailyRestartDialogs.h"
#include "Features/Modes/WinCount/WinCounter.h"
#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"
#include "Support/ScriptedAds.h"
#include "Support/Shots.h"

namespace Tilvane {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr const char* Calendar = "DailyChallengesScreen";
constexpr const char* Tutorial = "DailyChallengesTutorialScreen";

// A video that runs until the test ends it, and a hook in the middle of a start.
struct SlowAds : ScriptedAds {
  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override {
    // Without a loop the video ends as scripted at once. With one, the coroutine stays suspended
    // until isOver is set, and the test can go on tapping meanwhile.
    if (loop) co_await loop->Until([this] { return isOver; });
    co_return co_await ScriptedAds::ShowRewardedVideoAsync(std::move(payload));
  }
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override {
    // The hook runs inside the call, before the base class builds its task, so an exception it
    // throws leaves this function directly.
    if (payload.placement == "daily_calendar" && onCalendarAd) onCalendarAd();
    return ScriptedAds::ShowInterstitialAsync(std::move(payload));
  }

  // A beginner is reported as not ready for ads, so a daily start has to go without its
  // interstitial.
  bool HasPlayerEnoughProgressForAds() const override { return !isForBeginner; }

  Engine::Loop* loop = nullptr;
  bool isOver = false, isForBeginner = false;
  std::function<void()> onCalendarAd;
};

// On level 3, in the developer build, whose pause menu can win a level.
class DailyPlayer : public LevelPlayer {
 public:
  explicit DailyPlayer(SlowAds& ads, PlayerSetup setup = {})
      : LevelPlayer(3, Prepared(ads, std::move(setup))) {
    // The base class starts on a level, while the tests begin at the main menu.
    Notifier().RequestMainMenu();
    Settle();
  }

  // Makes later launches end in the menu. While the base constructor runs, a virtual call does not
  // reach this override, which is why the constructor above asks for the menu itself.
  void Launch() override { LaunchToMenu(); }

  ChangeRootStateNotifier& Notifier() { return Get<ChangeRootStateNotifier>(); }
  DailyChallengeManager& Daily() { return Get<DailyChallengeManager>(); }
  Record::DailyChallengeData& Record() { return Daily().Persistent(); }
  bool IsBlocked() { return TheGame().Scene().Pointer().IsBlocked(); }
  int Coins() { return Get<CurrencyService>().Core().Balance(); }
  Engine::Image& Picture() { return *Find("monthPicture")->Find<Engine::Image>(); }

  void Settle() {
    WaitForTransition();
    // Dividing by the time scale keeps the pause equal in game time: at scale 5 the wait is 0.05.
    Wait(0.25 / TheGame().Loop().TimeScale());
  }

  // As soon as the button takes it.
  void Use(std::string_view button) {
    // The tap is part of the condition, so it is tried again until the button accepts it and is
    // not repeated after that.
    ASSERT_TRUE(WaitUntil([&] { return !IsBlocked() && TryTap(button); })) << button;
    // Gives the tap a moment to start a transition, which Settle then waits for.
    Wait(0.02);
    Settle();
  }

  // From a win screen, whose way out leads to the calendar.
  void GoToMenu() {
    OpenCalendar();
    Use("backButton");
  }

  void OpenCalendar() {
    Settle();
    // Marks the introduction as seen, so that it does not cover the calendar.
    Record().isIntroductionScreenShown = true;
    Notifier().RequestDaily();
    Settle();
    WaitUntil([&] { return !IsBlocked(); });
  }

  void Play(int day) {
    Use("day" + std::to_string(day));
    Use("playButton");
    ReadTutorials();
  }

  void Win() {
    // The pause menu has its win button only in the developer build, which Prepared switches on.
    Use("pause");
    Use("winButton");
    ASSERT_TRUE(WaitFor("next-level"));
    Settle();
  }

  // Loads the stage and counts its win as the level does, which is much quicker than building the screens.
  void WinWithoutScreens(const std::string& date, int stage) {
    auto& levels = Get<DailyChallengeLevelsContainer>();
    // Has to succeed first, since SelectedStage reads the day that is loaded here. The date is
    // written as day, month and year, such as "05022026".
    ASSERT_TRUE(levels.TryLoadLevel(Velmora::ToDailyTime(date))) << date;
    const auto board = Get<LevelLoaderProvider>().LoadDailyLevel(date, levels.SelectedStage(stage));
    Get<WinCounter>().Count({.levelType = LevelType::Daily, .stage = stage, .dailyDate = date}, *board);
    Wait(Engine::Loop::FrameTime);
  }

  void Restart() {
    for (const char* button : {"pause", "askRestartButton", "restartButton"}) Use(button);
  }

  void Swipe(float distance) {
    // Starts half the distance before the centre, so the path is centred on the pages. A distance
    // of 800 goes from -400 to +400 in six steps, and a positive one turns to the earlier month.
    const Engine::Vec2 start = Find("pages")->CanvasRect().Center() - Engine::Vec2{distance / 2, 0};
    Press(start);
    for (int step = 1; step <= 6; ++step) {
      MoveTo(start + Engine::Vec2{distance * static_cast<float>(step) / 6, 0});
      Wait(0.02);
    }
    Lift();
    // Lets the pages come to rest before the caller reads the month.
    Wait(0.8);
  }

  int StagesWon() {
    // A completed day counts three stages, and an unfinished one adds the stages it has so far.
    // Two completed days and one with a single stage give 7. This needs completed days to be gone
    // from progressByDates, or they would count twice.
    int stages = 3 * Daily().CalcTotalCompletedLevels();
    for (const auto& [date, day] : Record().progressByDates) stages += day.stage;
    return stages;
  }

 private:
  // Static, because it runs for the argument of the base constructor, before the player exists. It
  // replaces the install and configure functions of the setup it is given, so a test cannot pass
  // its own.
  static PlayerSetup Prepared(SlowAds& ads, PlayerSetup setup) {
    setup.isDeveloper = true;
    setup.install = ads.Installer();
    // Keeps the daily gift, and with it its popup and coins, out of these tests.
    setup.configure = [](Config::RemoteConfigs& configs) { configs.currencyData.enableDailyReward = false; };
    return setup;
  }
};

// The date is 10 March 2026 unless a test says otherwise.
class DailyPuzzlesTest : public testing::Test {
 protected:
  // Belongs to the fixture and so outlives the players, which are local to the tests.
  SlowAds ads;
};

TEST_F(DailyPuzzlesTest, TheMenuIntroducesThemOnceAndTheCalendarExplainsThemOnce) {
  DailyPlayer player(ads, {.knowsDailyPuzzles = false});
  player.Use("DailyChallengesActivationPopup/mainButton");
  EXPECT_THAT(player.Events().Of("gd_dc_popup_shown"),
              ElementsAre("level_num=3 popup_type='DCStartPopup' random_level=false"));
  ASSERT_TRUE(player.WaitFor(Tutorial));
  // The tutorial reports whole seconds, so about 2.4 seconds on it appear as sec_count=2.
  player.Wait(2.4);
  player.Use("DailyChallengesTutorialScreen/mainButton");
  EXPECT_THAT(
      player.Events().Of("g_tutorial_step").back(),
      AllOf(HasSubstr("'DailyChallenges'"), HasSubstr("step_order=1 tutorial_type='daily' sec_count=2")));
  EXPECT_EQ(player.Text("monthTitle"), "March 2026");
  EXPECT_EQ(player.Text("playButtonText"), "Play");
  EXPECT_TRUE(player.Find("day10/suggestion"));

  player.Kill();
  player.SetDate("2026-03-12 09:00");
  player.Launch();
  player.Settle();
  EXPECT_EQ(player.Text("dailyBanner/date"), "March 12");
  EXPECT_TRUE(player.Find("dailyBanner/suggestion"));
  player.Use("dailyBanner");
  EXPECT_FALSE(player.Find(Tutorial));
  // The first day stays the 10th after a restart on the 12th. The 9th lies before it and is not
  // marked as missed, while the 10th is.
  EXPECT_EQ(player.Record().firstDay, "10032026");
  EXPECT_FALSE(player.Find("day9/missedDayMark"));
  EXPECT_TRUE(player.Find("day10/missedDayMark"));

  // Two taps before it has loaded open one tutorial, which leaves with the screen.
  const std::size_t steps = player.Events().Of("g_tutorial_step").size();
  // Calls the click handlers directly, so that the second click comes before any frame has passed.
  for (int tap = 0; tap < 2; ++tap) player.Find("tutorialButton")->Find<Engine::Button>()->Clicked();
  player.Settle();
  EXPECT_EQ(
      std::ranges::count(player.Find(Calendar)->Parent()->Children(), Tutorial, &Engine::SceneObject::Name),
      1);
  player.Notifier().RequestMainMenu();
  player.Settle();
  EXPECT_FALSE(player.Find(Tutorial));
  // Leaving the screen closes the open tutorial and reports one step, not two.
  EXPECT_EQ(player.Events().Of("g_tutorial_step").size(), steps + 1);
}

TEST_F(DailyPuzzlesTest, ADayIsPlayedInThreeStagesAndTicked) {
  DailyPlayer player(ads);
  player.OpenCalendar();
  // The first start shows no interstitial for a beginner. The restart below, with the flag
  // cleared, does show one.
  ads.isForBeginner = true;
  player.Play(10);
  EXPECT_THAT(ads.interstitials, ElementsAre());
  ads.isForBeginner = false;
  const auto lastStart = [&] { return player.Events().Of("g_start_level").back(); };
  EXPECT_THAT(lastStart(), AllOf(HasSubstr("'calendar'"), HasSubstr("'new'"),
                                 HasSubstr("daily_stage_num=1 daily_theme_name='10032026'")));
  const std::string first = player.Level().levelUniqId;
  player.Restart();
  EXPECT_EQ(ads.interstitials.back().placement, "daily_calendar");
  EXPECT_THAT(lastStart(), AllOf(HasSubstr("'restart'"), HasSubstr("'continue'")));
  EXPECT_EQ(player.Level().levelUniqId, first);
  // Plays the first stage by real moves instead of the win button. The limit of 100 ends the test
  // if the level cannot be solved.
  for (int move = 0; !player.Level().IsLevelComplete(); ++move) {
    ASSERT_LT(move, 100);
    const int solved = player.Level().CompletedTotalCategoryCount();
    ASSERT_TRUE(player.PlayMove());
    // A move that completes a category is followed by a longer animation, so the next move waits
    // 2.5 instead of 0.35.
    player.Wait(player.Level().CompletedTotalCategoryCount() > solved ? 2.5 : 0.35);
    player.ReadTutorials();
  }
  ASSERT_TRUE(player.WaitFor("level-completed"));
  EXPECT_EQ(player.Text("level-completed"), "Stage 1 complete!");
  player.Use("main-menu");
  // One stage of three is won, so the ring is filled to a third.
  EXPECT_FLOAT_EQ(player.Find("day10/progress")->Find<Engine::Ring>()->Fill(), 1.0f / 3);
  EXPECT_EQ(player.Text("playButtonText"), "Continue");

  player.Play(10);
  EXPECT_THAT(lastStart(), AllOf(HasSubstr("'new'"), HasSubstr("daily_stage_num=2")));
  EXPECT_NE(player.Level().levelUniqId, first);
  // Leaving the second stage through the pause menu must not end it: the next start reports
  // 'continue' for it, not 'new'.
  player.Use("pause");
  player.Use("mainButton");
  player.Play(10);
  EXPECT_THAT(lastStart(), HasSubstr("'continue'"));
  player.Win();
  player.Use("next-level");
  EXPECT_THAT(lastStart(), AllOf(HasSubstr("'daily_win'"), HasSubstr("daily_stage_num=3")));
  const std::string last = player.Level().levelUniqId;
  player.Win();
  EXPECT_EQ(player.Text("level-completed"), "March 10 complete!");
  // The space after the 1 matters, since without it 10 would match as well.
  EXPECT_THAT(player.Events().Of("g_finish_level").back(), AllOf(HasSubstr("level_num=1 "), HasSubstr(last)));
  // Daily stages do not move the player on from level 3, but each of the three counts towards the
  // segment update.
  EXPECT_EQ(player.User().LevelNum(), 3);
  EXPECT_EQ(player.User().UserData().levelsCompletedTillSegmentUpdate, 3);

  // The choice of the next day ends after half a second, the tick later.
  player.Use("next-level");
  // The calendar first shows the count from before the win, and the day is ticked after the
  // animation.
  EXPECT_EQ(player.Text("completedDays"), "0/31");
  player.Wait(0.5);
  EXPECT_TRUE(player.IsBlocked());
  player.Wait(1);
  EXPECT_TRUE(player.Find("day10/checkmark"));
  EXPECT_FALSE(player.Find("day10/number"));
  EXPECT_FLOAT_EQ(player.Picture().Fill(), 1.0f / 31);
  // A tap on the ticked 10th must not select it, so the start below is still for the 9th.
  player.TapAt(player.Find("day10")->CanvasRect().Center());
  player.Use("playButton");
  EXPECT_THAT(lastStart(), HasSubstr("'09032026'"));
}

TEST_F(DailyPuzzlesTest, AStartEndsWithItsScreenButTheVideoStillUnlocksTheDay) {
  DailyPlayer player(ads);
  // Makes 5 March a missed day, which is played for a video, instead of a day before the player's
  // start.
  player.Record().firstDay = "01032026";
  player.OpenCalendar();
  ads.video = ScriptedAds::Video::ClosedEarly;
  // The video is closed early, so the day stays locked and its button still asks for one.
  player.Play(5);
  EXPECT_TRUE(player.Find("playButtonWithAds"));
  EXPECT_THAT(player.Record().adsUnlockedDays, ElementsAre());

  ads.video = ScriptedAds::Video::Earned;
  ads.loop = &player.TheGame().Loop();
  // The second press comes while the video is still running and must not request another. Then the
  // calendar is left before the video ends.
  for (const char* button : {"playButton", "playButton", "backButton"}) player.Use(button);
  ads.isOver = true;
  player.Wait(1);
  EXPECT_TRUE(player.Find("MainMenuScreen"));
  // One video was closed early and one was earned, so the double press made a single request.
  EXPECT_EQ(ads.videos.size(), 2);
  EXPECT_EQ(ads.videos.back().placement, "day_unlock");
  // The day is unlocked, but no level was started behind the main menu.
  EXPECT_TRUE(player.Record().progressByDates.empty());

  player.Kill();
  player.Launch();
  player.OpenCalendar();
  player.Play(5);
  EXPECT_TRUE(player.Find("pause"));
  // The unlocked day was saved, so it starts after the relaunch without a third video.
  EXPECT_EQ(ads.videos.size(), 2);
}

TEST_F(DailyPuzzlesTest, AfterMidnightADayStillCostsWhatItsButtonShows) {
  DailyPlayer player(ads);
  player.OpenCalendar();
  ASSERT_FALSE(player.Find("playButtonWithAds"));
  // The 10th is now a past day, but the open calendar offered it without a video, and that offer
  // has to hold.
  player.SetDate("2026-03-11 00:00");
  player.Use("playButton");
  player.ReadTutorials();
  EXPECT_TRUE(player.Find("pause"));
  EXPECT_THAT(ads.videos, ElementsAre());
}

TEST_F(DailyPuzzlesTest, AStartThatFailsLeadsToTheCalendarAndBlocksNoLaterOne) {
  DailyPlayer player(ads);
  player.OpenCalendar();
  ConsoleLines console;
  player.Play(10);
  // Levels of a size for which there is no screen.
  const auto spoilLevels = [&] {
    // Changes the container's own data in place, so the rest of the running start meets the
    // spoiled size.
    auto& day = const_cast<DailyLevelElement&>(player.Get<DailyChallengeLevelsContainer>().SelectedLevel());
    for (LevelInfo& level : day.levelInfo) level.size = "none";
  };
  // The hook runs at the interstitial of a start, when the day is already loaded and its screen is
  // still to come.
  ads.onCalendarAd = spoilLevels;
  player.Restart();
  ASSERT_TRUE(player.WaitFor(Calendar));
  player.Play(10);
  ASSERT_TRUE(player.Find(Calendar));

  // An ad that throws must not stop the start: the level opens and its first stage is won.
  ads.onCalendarAd = [] { throw std::runtime_error("The ad has crashed."); };
  player.Play(10);
  player.Win();
  ads.onCalendarAd = spoilLevels;
  player.Use("next-level");
  ASSERT_TRUE(player.WaitFor(Calendar));
  // The win was counted before the start of the next stage failed.
  EXPECT_EQ(player.StagesWon(), 1);
  EXPECT_THAT(console.Take(), AllOf(HasSubstr("Game_none"), HasSubstr("The ad has crashed.")));
}

TEST_F(DailyPuzzlesTest, SwipesAndArrowsTurnOneMonthWithItsPictureAndItsClosestDay) {
  DailyPlayer player(ads, {.date = "2025-04-20 12:00"});
  // The later day is registered first, so the order of registration does not match the dates.
  for (const char* day : {"31032025", "15032025"})
    player.Daily().RegisterDateAsCompleted(Velmora::ToDailyTime(day));
  player.OpenCalendar();
  // Opens on the month of the completed days, although today is in April.
  EXPECT_EQ(player.Text("monthTitle"), "March 2025");
  player.Wait(1.5);
  EXPECT_EQ(player.Text("completedDays"), "2/31");

  player.Swipe(800);
  EXPECT_EQ(player.Text("monthTitle"), "February 2025");
  EXPECT_EQ(player.Picture().Address(), "gallery/FEBRUARY2025");
  EXPECT_EQ(player.Picture().Fill(), 0);
  // February is the first page, so there is no way further back.
  EXPECT_FALSE(player.Find("previousPage"));
  player.Use("nextPage");
  player.Use("nextPage");
  player.Wait(1);
  EXPECT_EQ(player.Text("monthTitle"), "April 2025");
  EXPECT_FALSE(player.Find("nextPage"));
  // A short swipe is enough to turn back from April to March.
  player.Swipe(200);
  player.Use("playButton");
  // The 31st is completed, so the closest open day to 20 April is the 30th.
  EXPECT_THAT(player.Events().Of("g_start_level").back(), HasSubstr("'30032025'"));
}

TEST_F(DailyPuzzlesTest, TheNextMonthsPictureIsDecodedOutsideTheFrameAndOnlyOneIsKept) {
  using enum Engine::Scene::Decoding;
  DailyPlayer player(ads);
  player.OpenCalendar();
  // Draws one frame at a quarter of the size and collects the atlas pages that hold a month
  // picture. They are recognised by their width alone: 1008 / 4 + 2 = 254.
  const auto drawnPictures = [&](Engine::Scene::Decoding decoding = OnWorkers) {
    Engine::DrawList frame;
    player.TheGame().Scene().Draw(frame, 0.25f, decoding);
    std::vector<std::vector<std::uint32_t>> pictures;
    for (const auto& page : player.TheGame().Scene().Resources().atlas.Pages()) {
      if (page->bitmap.width == 1008 / 4 + 2) pictures.push_back(page->bitmap.pixels);
    }
    return pictures;
  };
  // Decoded within the frame, so the picture is there after a single draw.
  const auto march = drawnPictures(InFrame);
  ASSERT_EQ(march.size(), 1);
  player.Use("previousPage");
  player.WaitUntil([&] { return player.Picture().Address() == "gallery/FEBRUARY2026"; });
  // While February is being decoded, the frame still has the picture of March.
  EXPECT_TRUE(drawnPictures() == march);
  player.WaitUntil([&] {
    // The workers run in real time, not on the game's clock, so the test really has to sleep. Each
    // check draws again, which lets a finished picture into the atlas.
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return drawnPictures() != march;
  });
  EXPECT_EQ(drawnPictures().size(), 1);
  player.Use("backButton");
  EXPECT_EQ(drawnPictures().size(), 0);
}

TEST_F(DailyPuzzlesTest, ADayWithoutAPageOpensTodaysMonthAndAFullMonthHasNothingToPlay) {
  DailyPlayer player(ads, {.date = "2026-03-01 12:00"});
  // 1 March is today. 2 May lies in the future and has no page, so the calendar has to fall back
  // to today's month.
  for (const char* day : {"01032026", "02052026"})
    player.Daily().RegisterDateAsCompleted(Velmora::ToDailyTime(day));
  player.OpenCalendar();
  EXPECT_EQ(player.Text("monthTitle"), "March 2026");
  // Today is completed and the other days of March are still to come, so no day is left to play.
  EXPECT_FALSE(player.Find("playButton"));
  player.Use("backButton");
  EXPECT_TRUE(player.Find("dailyBanner"));
  EXPECT_FALSE(player.Find("dailyBanner/suggestion"));
}

TEST_F(DailyPuzzlesTest, TheCalendarFitsAboveTheBanner) {
  DailyPlayer player(ads, {.date = "2026-05-31 12:00"});
  player.OpenCalendar();
  for (const float height : {2340.0f, 1920.0f}) {
    // The safe area ends 150 above the lower edge. At a height of 1920 the parts have to end by
    // 1770.
    player.TheGame().Scene().SetSize({1080, height}, {{0, 0}, {1080, height - 150}});
    player.Wait(0.1);
    float bottom = 0;
    for (const char* part : {"backButton", "monthPicture", "calendar", "playButton"}) {
      // Each part has to start where the one before it ends or lower, so the list runs from top to
      // bottom.
      EXPECT_GE(player.Find(part)->CanvasRect().min.y, bottom) << part << " at " << height;
      bottom = player.Find(part)->CanvasRect().max.y;
    }
    EXPECT_LE(bottom, height - 150);
  }
}

TEST_F(DailyPuzzlesTest, TheRestartDialogsNameTheDayAndKeepTheAnswer) {
  DailyPlayer player(ads);
  for (const char* address : {"DailyChallengeRestartDialog", "DailyChallengeCalendarRestartDialog"}) {
    Engine::SceneObject& object =
        player.Get<Engine::Templates>().Create(address, player.TheGame().Scene().Root());
    auto& dialog = *object.Find<DailyChallengeRestartDialog>();
    // The order matters, since one dialog is shown four times. Closing it keeps the last answer:
    // false at first, but true after a restart was confirmed. Continuing sets it back to false.
    const std::pair<const char*, bool> answers[] = {
        {"closeButton", false}, {"restartButton", true}, {"closeButton", true}, {"continueButton", false}};
    for (const auto& [button, isConfirmed] : answers) {
      dialog.Show();
      player.Settle();
      player.Use(button);
      EXPECT_EQ(dialog.IsRestartConfirmed(), isConfirmed) << button;
      EXPECT_FALSE(player.Find(address));
    }
    // Only one of the two dialogs has this type, so the date is checked for that one.
    if (auto* ofDay = object.Find<DailyChallengeCalendarRestartDialog>()) {
      ofDay->SetDate(Velmora::ToDailyTime("07032026"));
      EXPECT_THAT(object.Get<Engine::Label>("contentText").Text(), HasSubstr("March 7"));
    }
  }
}

// On a short phone with a banner. The other languages are played only for their pictures.
TEST_F(DailyPuzzlesTest, TheLastDayOfAMonthShowsItsPicture) {
  for (const std::string language : {"en", "de", "ru", "ja"}) {
    DailyPlayer player(ads, {.date = "2026-02-28 12:00", .language = language});
    player.Setup().height = 960;
    player.TheGame().Scene().SetSize({1080, 1920}, {{0, 0}, {1080, 1770}});
    const auto shot = [&](const char* name, double wait) {
      player.Wait(wait);
      LeaveShot(player, language + "-" + name);
    };
    // The first 26 days are entered directly as completed. The pattern pads to two digits, so day
    // 1 becomes "01022026".
    for (int day = 1; day <= 26; ++day)
      player.Record().completedDates.push_back(Engine::Fill("{0:00}022026", day));
    for (const char* day : {"27022026", "28022026"})
      player.Daily().UpdateProgressByDate(day, day[1] == '7' ? 0 : 1);
    player.OpenCalendar();
    player.Play(27);
    shot("0level", 1);
    if (language == "en") EXPECT_EQ(player.Text("staged-title"), "February 27");
    player.Win();
    shot("1stage", 2.5);
    player.Use("next-level");
    player.Win();
    shot("2day", 2.5);
    // The 27th leaves one day open, so the month's picture is not yet given.
    EXPECT_FALSE(player.Find("daily-reward"));
    player.Use("next-level");
    shot("3tick", 0.45);
    player.Play(28);
    player.Win();
    shot("4month", 2.5);
    EXPECT_EQ(player.Find("daily-reward-image")->Find<Engine::Image>()->Address(), "gallery/FEBRUARY2026");
    EXPECT_FALSE(player.Find("main-menu"));
    float bottom = 0;
    for (const char* part : {"ribbon", "daily-reward", "rewards/coins", "next-level", "widgets"}) {
      // As in the calendar, the parts must follow each other downwards without overlapping and end
      // above the banner.
      EXPECT_GE(player.Find(part)->CanvasRect().min.y, bottom) << part;
      bottom = player.Find(part)->CanvasRect().max.y;
    }
    EXPECT_LE(bottom, 1770);
    // Without a folder for the pictures one language is enough.
    if (!ShotsFolder()) break;
  }
}

// February 2026. The 4th is missed and had for a video on the 5th; the 9th is left after one stage and
// finished on the 10th. The game is killed every ninth night, and at every save of the video's stage and of
// the last. Only the first day, the last and these two go through the screens. With TILVANE_ALL_KILLS all do,
// and the game is killed at every save of the month.
TEST_F(DailyPuzzlesTest, AWholeMonthEarnsItsPictureOnceWhereverTheGameIsKilled) {
  DailyPlayer player(ads, {.date = "2026-02-01 12:00"});
  int stages = 0, coins = player.Coins();
  // Stages and coins have to be saved as one: both from before the win or both from after it. A
  // won stage without its coins matches neither pair. The current values are read through
  // references, so they include what the flow has just added.
  const auto expectWhole = [&](int stagesBefore, int coinsBefore) {
    EXPECT_THAT(std::pair(player.StagesWon(), player.Coins()),
                testing::AnyOf(std::pair(stagesBefore, coinsBefore), std::pair(stages, coins)));
    // The picture has to be in the gallery exactly once as soon as 28 * 3 = 84 stages are won, and
    // not before.
    EXPECT_EQ(std::ranges::count(player.User().UserData().rewardsGalleryData.rewardIds, "dc_02_26"),
              player.StagesWon() == 28 * 3 ? 1 : 0);
  };
  const auto winOnScreen = [&](int day, int stage) {
    player.TheGame().Loop().SetTimeScale(5);
    // After an earlier stage the win screen may still be open and leads straight on. Otherwise the
    // day is started from the calendar.
    if (stage > 0 && player.Find("next-level")) {
      player.Use("next-level");
      player.ReadTutorials();
    } else {
      player.OpenCalendar();
      player.Play(day);
    }
    // Restarts the second win of a call on the days 7, 14, 21 and 28. Without TILVANE_ALL_KILLS
    // only the 28th gets here, as the others do not use the screens.
    if (day % 7 == 0 && stage == 1) player.Restart();
    player.Win();
  };
  const bool isThorough = std::getenv("TILVANE_ALL_KILLS");
  const auto playStages = [&](int day, int count) {
    const bool isOnScreen = isThorough || day == 1 || day == 4 || day == 9 || day == 28;
    // The days without screens are won from the main menu, so a win screen left open by the day
    // before is closed first.
    if (!isOnScreen && !player.Find("MainMenuScreen")) player.GoToMenu();
    // Counts the stages of this call, not of the day: the last two of the 9th come as 0 and 1.
    // WinWithoutScreens takes the number as the stage itself, so the 9th has to go through the
    // screens.
    for (int stage = 0; stage < count; ++stage) {
      const bool isKilled = isThorough || (day == 4 && stage == 0) || (day == 28 && stage == 2);
      const auto flow = [&] {
        isOnScreen ? winOnScreen(day, stage)
                   : player.WinWithoutScreens(Engine::Fill("{0:00}022026", day), stage);
        // Compared with the coins after the stage before, so a win that pays nothing fails.
        EXPECT_GT(player.Coins(), coins);
        coins = player.Coins();
        ASSERT_EQ(player.StagesWon(), ++stages) << day;
      };
      // bind_front copies both numbers before the flow runs and changes them, so the check knows
      // the state from before the win.
      isKilled ? player.KillAtEveryFrame(flow, std::bind_front(expectWhole, stages, coins)) : flow();
    }
    // Happens after the 9th, 18th and 27th. The 9th is played in two parts, so the game is killed
    // after each of them.
    if (day % 9 == 0) {
      player.Kill();
      player.Launch();
    }
    expectWhole(stages, coins);
  };
  for (int today = 1; today <= 28 && !HasFailure(); ++today) {
    player.SetDate(Engine::Fill("2026-02-{0:00} 12:00", today));
    // The missed 4th is played a day late for the one video of the month, then the 5th itself.
    if (today == 5) playStages(4, 3);
    if (today == 10) playStages(9, 2);
    // Nothing is played on the 4th and one stage on the 9th. With the two calls above, 28 days
    // still get three stages each.
    if (today != 4) playStages(today, today == 9 ? 1 : 3);
  }
  EXPECT_EQ(player.Record().completedDates.size(), 28);
  EXPECT_TRUE(player.Record().progressByDates.empty());
  // The entry for the 4th is gone once that day is completed.
  EXPECT_THAT(player.Record().adsUnlockedDays, ElementsAre());
  // The stage with the video was killed again and again, yet the unlocked day did not ask for a
  // second one.
  EXPECT_EQ(ads.videos.size(), 1);
  EXPECT_THAT(player.User().UserData().rewardsGalleryData.rewardIds, ElementsAre("dc_02_26"));
  EXPECT_THAT(player.Events().Of("gd_dc_popup_shown"), ElementsAre(HasSubstr("'DCMonthWin'")));
}

}  // namespace
}  // namespace Tilvane
