#include <gmock/gmock.h>
#include <map>
#include <random>

#include "Features/Meta/ChestQuest/ChestQuestService.h"
#include "Features/Meta/Race/RaceService.h"
#include "Features/Meta/Streak/StreakFacade.h"
#include "Features/Meta/Streak/StreakService.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Puzzle/Pause/PauseScreen.h"
#include "Support/Environment.h"
#include "Support/RegularPlayer.h"
#include "Support/ScriptedAds.h"
#include "Support/Sight.h"

// The event, the quests, the races and the streak together, on the shipped schedules. The default run is
// short: it plays nine of the days and only the stages that complete a picture, and kills the game around the
// wins that pay most. TILVANE_EVERY_WIN=1 plays everything and kills around every win, which takes minutes.
// The player often taps twice and is offline, and meets midnight behind the menu; TILVANE_SEED says where.
namespace Tilvane {
namespace {

using namespace std::chrono_literals;

const bool isThorough = FromEnvironment("TILVANE_EVERY_WIN", 0) != 0;

constexpr int LevelCoins = 11, LevelsPerQuest = 2, RaceGoal = 2;

struct Goods {
  int coins = 0, hints = 0, pictures = 0;

  Goods operator+(const Goods& more) const {
    return {coins + more.coins, hints + more.hints, pictures + more.pictures};
  }
  Goods operator*(int times) const { return {coins * times, hints * times, pictures * times}; }
  bool operator==(const Goods&) const = default;
  friend void PrintTo(const Goods& goods, std::ostream* out) {
    *out << goods.coins << " coins, " << goods.hints << " hints, " << goods.pictures << " pictures";
  }
};

constexpr Goods Chest{100, 3}, FirstPlace{150, 3};
const std::map<int, int> milestoneCoinsByDay{{3, 30}, {7, 70}, {14, 150}, {30, 300}};

struct Part {
  int day, levels, hints;
};
// A Tuesday with a quest, a Saturday that ends a race, and the day of a milestone.
constexpr Part Parts[] = {{2, 9, 2}, {6, 25, 3}, {30, 50, 5}};

void Configure(Config::RemoteConfigs& config) {
  config.chestQuestData.activateAfterLevel = config.eventsConfig.availableAfterLevel = 1;
  config.chestQuestData.levelCounter = LevelsPerQuest;
  config.chestQuestData.keys = 4;
  config.raceDataRemake.minLevelProgressToStart = 1;
  config.raceDataRemake.raceRulesRemake.raceGoal = RaceGoal;
  config.raceDataRemake.raceRivalRules = {{9000, 9000, 8000}};  // too slow to win
  for (auto& tier : config.currencyData.sourceLevels) tier.reward = LevelCoins;
  config.leagueData.enabled = config.specialOfferData.enabled = false;
  config.pictureLevelsData.pictureModeEnabled = false;
  config.rateUsData = {};
}

class FortyDaysTest : public testing::Test {
 protected:
  Goods Owned() {
    const auto& pictures = player.User().UserData().rewardsGalleryData.rewardIds;
    return {player.Coins(), player.Hints(), static_cast<int>(pictures.size())};
  }
  EventsService& Events() { return player.Get<EventsService>(); }
  RaceState Race() { return player.Get<RaceServiceProxy>()->CurrentRaceState(); }
  std::size_t KeysOnBoard() {
    return Sight::VisibleBelow(player.TheGame().Scene().Root(), "ChestQuestKey").size();
  }
  // Rises with every won level or stage.
  int Progress() {
    int progress = player.User().LevelNum();
    for (const int stages : player.User().UserData().eventsData.LevelsStages()) progress += stages;
    return progress;
  }

  // In a hurry. After a popup, the second tap would land on what lies behind it.
  void TapTwice(std::string_view button) {
    player.WaitUntil([&] { return std::ranges::count(player.Buttons(), player.Find(button)) > 0; }, 15);
    const Engine::Vec2 place = player.Find(button)->CanvasRect().Center();
    for (int tap = 0; tap < 2; ++tap) player.TapAt(place);
    player.Wait(0.5);
  }

  // Answers popups and opens a full chest, until nothing has come for that long.
  void AnswerPopups(double quietSeconds) {
    static constexpr const char* Popups[][2] = {{"EventStartedPopup", "continueButton"},
                                                {"EventTutorialPopup", "continueButton"},
                                                {"EventPictureCompletedPopup", "continueButton"},
                                                {"EventFullyCompletedPopup", "continueButton"},
                                                {"ChestQuestStartPopup", "mainButton"},
                                                {"ChestQuestPopup", "closeButton"},
                                                {"StreakTutorialPopup", "nextButton"},
                                                {"StreakTutorialPopup", "continueButton"},
                                                {"StreakPopup", "continueButton"},
                                                {"RaceStartPopup", "closeButton"},
                                                {"RaceTutorialPopup", "continuePage1"},
                                                {"RaceTutorialPopup", "continuePage2"},
                                                {"RaceScreen", "back"},
                                                {"LevelChangePopup", "mainButton"},
                                                {"NoInternetConnectionPopup", "noButton"}};
    constexpr double Step = 0.5;
    for (double quiet = 0, waited = 0; quiet < quietSeconds; quiet += Step, waited += Step) {
      ASSERT_LT(waited, 60) << "The popups don't end.";
      player.Wait(Step);
      for (const auto& [popup, button] : Popups) {
        if (!player.Find(popup)) continue;
        player.TryTap(std::string(popup) + "/" + button);
        quiet = -Step;
      }
      if (quiet >= 0 && player.Get<ChestQuestService>().Data().requiredQuestPopup &&
          (player.TryTap("chest-quest") || player.TryTap("ChestQuestWidgetButton"))) {
        quiet = -Step;
      }
    }
  }

  // Plays until a key is found, if there are any, and skips the rest.
  void FinishLevel() {
    const std::size_t keys = KeysOnBoard();
    while (keys > 0 && KeysOnBoard() == keys) {
      ASSERT_TRUE(player.PlayMove());
      player.Wait(1);
      if (player.Level().IsLevelComplete()) return;
    }
    player.Tap("pause");
    player.TheGame().Scene().Root().Get<PauseScreen>("PauseScreenWithAudio").WinButtonClick();
  }

  // Wins the open level, which pays `prize` and perhaps a race.
  void Win(Goods prize) {
    ++wins;
    player.SetOnline(true);  // without a network, a race keeps its prize for later
    if (Race() == RaceState::Running && ++winsInRace % RaceGoal == 0) prize = prize + FirstPlace;
    const Goods before = Owned();
    const int progress = Progress();
    const auto win = [&] {
      FinishLevel();
      player.WaitFor("WinScreen");
      AnswerPopups(4);
      if (player.Find("event-reward")) {
        TapTwice("next-level");
        AnswerPopups(1.5);
      }
    };
    const auto check = [&] {
      AnswerPopups(1);
      EXPECT_EQ(Owned(), Progress() > progress ? before + prize : before);
    };
    if (isThorough || prize.hints >= 5 || prize.coins >= 300) {
      player.KillAtEveryFrame(win, check);
    } else {
      win();
      player.GoToMenu();
      check();
    }
    EXPECT_EQ(Progress(), progress + 1);
  }

  void WinOrdinaryLevel(int day) {
    Goods prize{LevelCoins};
    if (const auto milestone = milestoneCoinsByDay.find(day); milestone != milestoneCoinsByDay.end()) {
      prize.coins += milestone->second;
    }
    player.OpenLevel();
    player.Wait(1);
    player.ReadTutorials();
    const int weekday = (day - 1) % 7;
    ASSERT_EQ(KeysOnBoard() > 0, weekday < LevelsPerQuest);
    if (weekday == LevelsPerQuest - 1) prize = prize + Chest;
    Win(prize);
  }

  void WinEventPart(const Part& part) {
    for (int level = Events().Persistent.GetNumOfCompletedLevels(); level < part.levels; ++level) {
      const int stages = Events().LevelContainer.LevelsData().at(level).StagesNum();
      for (int stage = 0; stage < stages; ++stage) {
        const bool isLast = level + 1 == part.levels && stage + 1 == stages;
        if (!isLast && !isThorough) {
          Events().Persistent.IncrementStage(level, stages);
          continue;
        }
        for (const char* button : {"eventsBanner", "greenButton"}) TapTwice(button);
        player.Wait(1);
        player.ReadTutorials();
        Win({LevelCoins, isLast ? part.hints : 0, isLast});
      }
    }
  }

  void PlayDay(int day) {
    player.GoToMenu();
    player.Get<ChangeRootStateNotifier>().RequestReloadMainMenu();
    AnswerPopups(2);
    if (const auto* part = std::ranges::find(Parts, day, &Part::day); part != std::end(Parts)) {
      WinEventPart(*part);
    }
    WinOrdinaryLevel(day);
    MeetMidnight();
  }

  // Somewhere behind the menu, from noon to noon.
  void MeetMidnight() {
    static constexpr const char* Entrances[] = {
        "play",           "dailyBanner",        "eventsBanner",
        "settingsButton", "streakWidgetButton", "rewardsGalleryButton"};
    player.GoToMenu();
    AnswerPopups(1);
    player.SetOnline(whims() % 2 == 0);
    player.TryTap(Entrances[whims() % std::size(Entrances)]);
    player.Wait(1.5);
    player.SkipTime(12h);
    player.Wait(1.5);
    player.SkipTime(12h);
  }

  ScriptedAds ads;
  RegularPlayer player{{.date = "2027-05-03 12:00",  // a Monday
                        .isOnline = true,
                        .hasSeasonalEvents = true,
                        .configure = Configure,
                        .install = ads.Installer()}};
  int wins = 0, winsInRace = 0;
  std::mt19937 whims{static_cast<unsigned>(FromEnvironment("TILVANE_SEED", 1))};
};

TEST_F(FortyDaysTest, EachPictureHintAndCoinArrivesOnceWhereverTheGameIsKilled) {
  const Goods atFirst = Owned();
  AnswerPopups(1.5);  // the event greets the player and opens its screen
  player.GoToMenu();
  for (int day = 1; day <= 40 && !HasFailure(); ++day) {
    SCOPED_TRACE("Day " + std::to_string(day));
    if (isThorough || day <= 7 || day == 29 || day == 30) {
      PlayDay(day);
    } else {
      player.Get<StreakFacade>().CountWin();
      player.SkipTime(24h);
    }
    EXPECT_EQ(player.Get<StreakService>().CurrentStreakDay(), day);
  }

  const int chests = isThorough ? 6 : 2, races = isThorough ? 5 : 1;
  constexpr Goods Milestones{.coins = 550}, Event{.hints = 10, .pictures = 3};
  player.Launch();
  EXPECT_EQ(Owned(),
            atFirst + Goods{LevelCoins} * wins + Chest * chests + FirstPlace * races + Milestones + Event);
}

}  // namespace
}  // namespace Tilvane
