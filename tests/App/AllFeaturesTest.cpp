/*
 * Gives one player the features that add buttons to the menu and the win screen, then checks that
 * the expected buttons are there, that no two overlap and that none reaches under a banner. The
 * fixture builds the player from the phone that is its parameter. The test first uses up the
 * introductions in several menu visits, then reserves the banner's space, joins a race and wins a
 * level; the win screen is checked before the menu.
 */
#include <gtest/gtest.h>

#include "Engine/Scene/Scene.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Meta/Race/RaceService.h"
#include "Support/LevelPlayer.h"
#include "Support/Shots.h"
#include "Support/Sight.h"
#include "Support/Started.h"

// The menu and the win screen of a player who has every feature at once.
namespace Tilvane {
namespace {

struct Phone {
  const char* language;
  int height;
  float banner;  // on the canvas, which is twice as large
};

class AllFeaturesTest : public testing::TestWithParam<Phone> {
 protected:
  static void WithRaceBesideQuest(Config::RemoteConfigs& config) {
    config.application.skipMenuOnFirstLaunch = false;
    config.rateUsData = {};
    // The dates enclose the player's 2027-06-22, so a race is open during the test.
    config.raceDataRemake.raceScheduleDates = {{"a", "21.06.2027", "24.06.2027"}};
  }

  void DismissPopups(int seconds) {
    // Each half-second step makes at most one tap, so the screen can change before the names are
    // tried again from the first. The loop runs its full length even when nothing is found,
    // because a popup may come late.
    for (int step = 0; step < 2 * seconds; ++step) {
      player.Wait(0.5);
      for (const char* name : {"closeButton", "continueButton", "continuePage1", "continuePage2",
                               "mainButton", "next", "back"}) {
        if (player.TryTap(name)) break;
      }
    }
  }

  void VisitMenu() {
    player.LaunchToMenu();
    DismissPopups(4);
  }

  void ExpectRoomForAll(const char* screen, std::initializer_list<const char*> features) {
    SCOPED_TRACE(screen);
    LeaveShot(player, Engine::Fill("{0}-{1}", screen, GetParam().language));
    const auto buttons = player.Buttons();
    // A feature that isn't among the buttons counts 0 and is named in the failure.
    for (const char* feature : features)
      EXPECT_EQ(std::ranges::count(buttons, player.Find(feature)), 1) << feature;
    for (const Engine::SceneObject* a : buttons) {
      // The visible parts are measured too, since a part can reach beyond its button's own
      // rectangle.
      for (const Engine::SceneObject* part : Sight::VisibleBelow(*a)) {
        EXPECT_LE(part->CanvasRect().max.y, player.TheGame().Scene().SafeArea().max.y)
            << a->Name() << " reaches under the banner";
      }
      for (const Engine::SceneObject* b : buttons) {
        // Stopping at the button itself compares each pair once: the third button meets only the
        // first two.
        if (a == b) break;
        const Engine::Rect first = a->CanvasRect(), second = b->CanvasRect();
        // Two rectangles overlap only if their ranges cross on both axes. Touching edges pass: for
        // 0 to 100 beside 100 to 200, 100 < 100 is false.
        EXPECT_FALSE(first.min.x < second.max.x && second.min.x < first.max.x && first.min.y < second.max.y &&
                     second.min.y < first.max.y)
            << a->Name() << " overlaps " << b->Name();
      }
    }
  }

  LevelPlayer player{47,
                     {.date = "2027-06-22 12:00",
                      .language = GetParam().language,
                      .isOnline = true,
                      .hasStreakAndChestQuest = true,
                      .height = GetParam().height,
                      .hasSeasonalEvents = true,
                      .configure = WithRaceBesideQuest}};
};

TEST_P(AllFeaturesTest, NoButtonsOverlapInTheMenuOrOnTheWinScreen) {
  player.User().CompleteFirstTutorial(false);
  player.User().CompleteSecondTutorial(false);
  player.User().UserData().booksData.completedBooks = {"secret_garden"};
  player.User().UserData().rewardsGalleryData.rewardIds = {"27_Kites"};
  for (int visit = 0; visit < 5; ++visit) VisitMenu();  // an introduction ends the visit's popups

  Engine::Scene& scene = player.TheGame().Scene();
  // No ad is shown: its height is taken off the lower end of the safe area instead. With 0 the
  // whole canvas stays free.
  scene.SetSafeArea({{}, scene.Size() - Engine::Vec2{0, GetParam().banner}});

  IRaceServiceRemake& race = *player.Get<RaceServiceProxy>();
  // Counted before the update, so that the new state can take it into account.
  race.IncreaseRaceLevelCompletedForStart();
  race.UpdateRaceState();
  {
    const Started start(race.TryStartNewRaceAsync());
    // The start has to finish before the task leaves its block and the level opens.
    player.WaitUntil([&] { return start.IsDone(); });
  }
  player.OpenLevel();
  player.Wait(3);
  while (!player.Level().IsLevelComplete() && player.PlayMove()) player.Wait(2.5);
  player.WaitFor("WinScreen");
  DismissPopups(12);
  ExpectRoomForAll("win", {"leagueButton", "RaceWinButton", "chest-quest", "double", "no-ads"});

  player.Get<ChangeRootStateNotifier>().RequestMainMenu();
  DismissPopups(4);
  ExpectRoomForAll("menu", {"leagueWidgetButton", "RaceWidgetButton", "ChestQuestWidgetButton",
                            "streakWidgetButton", "libraryButton", "rewardsGalleryButton", "dailyBanner",
                            "eventsBanner", "genericGameModesButtonView"});
}

// The cases go from the most room to the least: a height of 1170, the same less a banner, and 960
// less a banner. The language names the case, so it may occur only once.
INSTANTIATE_TEST_SUITE_P(Phones, AllFeaturesTest,
                         testing::Values(Phone{"en", 1170, 0}, Phone{"de", 1170, 150}, Phone{"fr", 960, 150}),
                         [](const auto& phone) { return phone.param.language; });

}  // namespace
}  // namespace Tilvane
