// For longer: HOSTILE_SEED=100 HOSTILE_RUNS=250 HOSTILE_TOUCHES=4000 ./test Hostile

#include <gmock/gmock.h>
#include <iostream>

#include "Engine/Core/Console.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Books/BooksService.h"
#include "Features/Meta/ChestQuest/ChestQuestDataProvider.h"
#include "Features/Meta/League/LeagueService.h"
#include "Features/Meta/Race/RaceService.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Support/Environment.h"
#include "Support/HostilePlayer.h"
#include "Support/LifePlayer.h"

namespace Tilvane {
namespace {

using Counts = HostilePlayer::Counts;

// A long run must enter each of these at least once, so a name that no state reports makes that
// run fail.
constexpr std::array RootStates{
    "AppInitializationState", "MainMenuState",  "ReloadMainMenuState",  "LibraryState",
    "GalleryState",           "CoreGameState",  "WinGameState",         "TriviaModeGameState",
    "DailyChallengesState",   "DailyGameState", "WinDailyState",        "EventState",
    "EventGameState",         "WinEventState",  "PictureModeGameState", "WinPictureState"};

// Sums the counts of all seeds, since a single seed is not expected to reach everything.
struct Tally {
  void Add(const HostilePlayer& player) {
    touches += player.Touches();
    for (const auto& [name, count] : player.StatesEntered()) states[name] += count;
    for (const auto& [name, count] : player.ObjectsSeen()) screens[name] += count;
    for (const auto& [name, count] : player.Payments()) payments[name] += count;
  }
  void Print() const {
    // Goes over pointers because a braced list of the maps themselves would copy them.
    for (const Counts* counts : {&states, &screens, &payments}) {
      for (const auto& [name, count] : *counts) std::cout << name << ' ' << count << ", ";
      std::cout << "\n\n";
    }
    std::cout << touches << " touches" << std::endl;
  }

  int touches = 0;
  Counts states, screens, payments;
};

// Rewards that take many levels are one or two wins away.
void BringRewardsNear(LevelPlayer& player, int bookWins, int eventLevels) {
  auto& books = player.Get<BooksService>();
  // A full book is completed at once, so that the wins left over count for the next one.
  for (int wins = bookWins; wins > 0; --wins) {
    books.IncrementProgress();
    if (books.IsActiveBookReadyToBeComplete()) books.TryCompleteActiveBook();
  }
  EventsService& events = player.Get<EventsService>();
  for (int level = 0; level < eventLevels; ++level) {
    events.Persistent.MarkLevelComplete(level);
    // Settled after each level, so that parts already reached are paid here and the next one is
    // still open for the player to earn.
    events.EventRewardProcessor.TrySettleCurrentPart();
  }
  // Both callers start the game anew afterwards, so the progress has to be stored first.
  player.User().Save();
}

// The seed chooses the stage of the game, the weekday, the language, the screen and whether there is a
// server.
void PlaySeed(int seed, int touches, Tally& tally) {
  // Seven levels and five languages share no factor, so 35 seeds in a row meet every pair. Seed 1
  // plays from level 60 in German on 2026-11-11, without a server and on the taller screen.
  constexpr std::array Levels{1, 60, 27, 2500, 9, 130, 41};
  constexpr std::array Languages{"en", "de", "en", "ja", "ru"};
  // At once, since a sanitizer ends the program without a word from the test.
  std::cout << "HOSTILE_SEED=" << seed << ", after " << tally.touches << " touches" << std::endl;
  SCOPED_TRACE("HOSTILE_SEED=" + std::to_string(seed));

  // Declared before the player, which keeps a pointer to it, and so destroyed after it.
  std::optional<LocalBackend> backend;
  if (seed % 3 == 0) backend.emplace();
  std::optional<HostilePlayer> player;
  std::set<std::string> errors;
  // Subscribed before the player is made, so that errors during its start are caught too. The
  // player may still be empty then, which is why it is tested before its actions are read. The set
  // reports each text once per seed.
  const auto watching = Engine::Console::Written().Subscribe([&](const Engine::ConsoleLine& line) {
    if (line.level < Engine::ConsoleLevel::Error) return;
    if (errors.insert(line.text).second)
      ADD_FAILURE() << line.text << '\n' << (player ? player->LastActions() : "");
  });
  player.emplace(Levels[seed % Levels.size()],
                 PlayerSetup{.date = "2026-11-" + std::to_string(10 + seed % 13) + " 21:30",
                             .seed = seed,
                             .language = Languages[seed % Languages.size()],
                             .isOnline = true,
                             .backend = backend ? &*backend : nullptr,
                             .height = seed % 2 ? 1170 : 960});
  if (seed % 2 == 0 && player->User().LevelNum() > 25) {
    // Seed 2 starts at level 27 and picks index 2 in both lists: 299 wins for the books and 8
    // event levels.
    BringRewardsNear(*player, std::array{11, 119, 299}[seed % 3], std::array{8, 24, 8, 49, 24}[seed % 5]);
    player->StartOver(seed);
  }
  // Plays in portions of at most 250 touches and returns to the menu after each, so that one long
  // stay in a mode can't use up the run. A finding ends the loop early.
  while (player->Touches() < touches && player->Finding().empty()) {
    player->Play(std::min(touches - player->Touches(), 250));
    player->GoToMenu();
  }
  if (!player->Finding().empty()) {
    const std::string picture = testing::TempDir() + "hostile-" + std::to_string(seed) + ".png";
    player->Shot(picture);
    ADD_FAILURE() << player->Finding() << "\nSee " << picture;
  }
  tally.Add(*player);
}

TEST(HostilePlayerTest, BreaksNothingAndIsPaidNothingTwice) {
  // Without settings, seeds 1 to 3 play 150 touches each. These 450 are far below the limit of
  // 50,000, so the stricter checks at the end apply to long runs only.
  const int first = FromEnvironment("HOSTILE_SEED", 1), runs = FromEnvironment("HOSTILE_RUNS", 3);
  Tally tally;
  for (int seed = first; seed < first + runs; ++seed)
    PlaySeed(seed, FromEnvironment("HOSTILE_TOUCHES", 150), tally);
  tally.Print();

  // The run proves nothing unless it has reached several states.
  EXPECT_GE(tally.states.size(), 3);
  if (tally.touches < 50'000) return;
  for (const char* state : RootStates) EXPECT_GT(tally.states[state], 0) << state;
  EXPECT_GE(tally.screens.size(), 50);
}

// Knows the way to every reward, taps each button on it twice in one frame, and is audited in every frame.
class GreedyPlayer : public LifePlayer {
 public:
  using LifePlayer::LifePlayer;

  void KillAndReturnOn(const std::string& date) {
    // The audit lets go of the old game's services before that game is killed, and is attached to
    // the new ones after the launch. In the other order it would look at services that are gone.
    _auditing = {};
    audit.Detach();
    Kill();
    SetDate(date);
    Launch();
    audit.Attach(TheGame().Services());
    _auditing = TheGame().Loop().During(Engine::Phase::EndOfFrame).Subscribe([this] {
      EXPECT_EQ(audit.Check(), "");
    });
    GoToMenu();
  }

  RewardAudit audit;

 private:
  Engine::Connection _auditing;
  // The pilot announces a tap before making it, and the extra press and lift go to the same place.
  // The base class is built first, so Pilot() can be used here.
  Engine::Connection _tappingTwice = Pilot().Tapping.Subscribe([this](Engine::Vec2 place) {
    Press(place);
    Lift();
  });
};

// A short random run wins about one level, so it says little about payments.
TEST(HostilePlayerTest, CollectsEveryKindOfRewardOnlyOnce) {
  GreedyPlayer player({.date = "2026-11-12 09:00"});  // the last day of a quest, and the eve of a race
  player.User().UpdateLevelId(60);
  player.User().Save();
  player.Launch();
  player.GoToMenu();
  BringRewardsNear(player, 119, 8);
  Record::ChestQuestData& quest = player.Get<ChestQuestDataProvider>().ChestQuestData();
  // One key short of the average, so that playing on can finish the quest.
  quest.savedKeysCount = quest.averageKeysCount - 1;
  player.Get<ChestQuestDataProvider>().SaveData();
  player.Wait(0.1);

  player.KillAndReturnOn("2026-11-12 10:00");
  player.PlayLevels(2);
  player.DoubleAWin();
  player.PlayEvent(3);
  player.LookAround();  // the library's prize

  player.KillAndReturnOn("2026-11-13 10:00");
  player.PlayLevels(1);
  const int goal = player.User().UserData().raceUserDataRemake.raceEventGoal;
  // Starts at 1 and so leaves one win open: with a goal of 5 it adds four, and the level played
  // below brings the fifth.
  for (int wins = 1; wins < goal; ++wins) player.Get<RaceServiceProxy>()->IncreaseRaceLevelCompleted();
  for (int wins = 0; wins < 500; ++wins) player.Get<LeagueService>().IncreaseWinCounter();
  player.PlayLevels(1);
  player.WatchShopVideo();
  player.Buy("coins_200");

  player.KillAndReturnOn("2026-11-14 10:00");
  player.PlayLevels(1);  // the third day of the streak
  player.PlayPictureLevel();

  // The league's week is over. The second visit finds everything paid.
  for (const char* date : {"2026-11-17 10:00", "2026-11-17 11:00"}) {
    player.KillAndReturnOn(date);
    player.LookAround();
  }

  for (const char* kind :
       {"win", "daily gift", "streak", "library", "league", "race", "event", "chest", "video", "purchase"})
    EXPECT_TRUE(player.audit.Payments().contains(kind)) << kind;
}

// Tests the audit itself, since the test above would also pass with one that finds nothing.
TEST(HostilePlayerTest, TheAuditFindsASecondPaymentAndAWrongAmount) {
  LevelPlayer player(30);
  RewardAudit audit;
  audit.Attach(player.TheGame().Services());
  ICurrencyCore& coins = player.Get<CurrencyService>().Core();
  const int gift = coins.GetNumberFor(CurrencySourcePreset::Daily);
  // Records the day of the gift, pays the given amount and returns what the audit has to say,
  // where an empty text means no complaint.
  const auto payGift = [&](const std::string& date, int amount) {
    player.User().UserData().currencyData.lastDateDailyReward = date;
    coins.AddFromRewardProcessor(amount);
    return audit.Check();
  };

  // The first payment must pass, or the two complaints would prove nothing. The second repeats the
  // day with the right amount, and the third has a new day but twice the amount.
  EXPECT_EQ(payGift("11032026", gift), "");
  EXPECT_NE(payGift("11032026", gift), "");
  EXPECT_NE(payGift("12032026", 2 * gift), "");
}

}  // namespace
}  // namespace Tilvane
