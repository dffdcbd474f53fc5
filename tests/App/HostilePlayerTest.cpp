// For longer: HOSTILE_SEED=100 HOSTILE_RUNS=250 HOSTILE_TOUCHES=4000 ./test Hostile

#include <gmock/gmock.h>
#include <iostream>

#include "Engine/Core/Console.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Books/BooksService.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Support/Environment.h"
#include "Support/HostilePlayer.h"

namespace Tilvane {
namespace {

using Counts = HostilePlayer::Counts;

constexpr std::array RootStates{
    "AppInitializationState", "MainMenuState",  "ReloadMainMenuState",  "LibraryState",
    "GalleryState",           "CoreGameState",  "WinGameState",         "TriviaModeGameState",
    "DailyChallengesState",   "DailyGameState", "WinDailyState",        "EventState",
    "EventGameState",         "WinEventState",  "PictureModeGameState", "WinPictureState"};

struct Tally {
  void Add(const HostilePlayer& player) {
    touches += player.Touches();
    for (const auto& [name, count] : player.StatesEntered()) states[name] += count;
    for (const auto& [name, count] : player.ObjectsSeen()) screens[name] += count;
    for (const auto& [name, count] : player.Payments()) payments[name] += count;
  }
  void Print() const {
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
void BringRewardsNear(HostilePlayer& player, int seed) {
  auto& books = player.Get<IBooksService>();
  for (int wins = std::array{11, 119, 299}[seed % 3]; wins > 0; --wins) {
    books.IncrementProgress();
    if (books.IsActiveBookReadyToBeComplete()) books.TryCompleteActiveBook();
  }
  EventsService& events = player.Get<EventsService>();
  for (int level = 0; level < std::array{8, 24, 8, 49, 24}[seed % 5]; ++level) {
    events.Persistent.MarkLevelComplete(level);
    events.EventRewardProcessor.TrySettleCurrentPart();
  }
  player.User().Save();
  player.StartOver(seed);
}

// The seed chooses the stage of the game, the weekday, the language, the screen and whether there is a
// server.
void PlaySeed(int seed, int touches, Tally& tally) {
  constexpr std::array Levels{1, 60, 27, 2500, 9, 130, 41};
  constexpr std::array Languages{"en", "de", "en", "ja", "ru"};
  // At once, since a sanitizer ends the program without a word from the test.
  std::cout << "HOSTILE_SEED=" << seed << ", after " << tally.touches << " touches" << std::endl;
  SCOPED_TRACE("HOSTILE_SEED=" + std::to_string(seed));

  std::optional<LocalBackend> backend;
  if (seed % 3 == 0) backend.emplace();
  std::optional<HostilePlayer> player;
  std::set<std::string> errors;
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
  if (seed % 2 == 0 && player->User().LevelNum() > 25) BringRewardsNear(*player, seed);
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

TEST(HostilePlayerTest, TheAuditFindsASecondPaymentAndAWrongAmount) {
  LevelPlayer player(30);
  RewardAudit audit;
  audit.Attach(player.TheGame().Services());
  ICurrencyCore& coins = player.Get<CurrencyService>().Core();
  const int gift = coins.GetNumberFor(CurrencySourcePreset::Daily);
  const auto payGift = [&](const std::string& date, int amount) {
    player.User().UserData().currencyData.lastDateDailyReward = date;
    coins.AddFromRewardProcessor(amount);
    return audit.Check();
  };

  EXPECT_EQ(payGift("11032026", gift), "");
  EXPECT_NE(payGift("11032026", gift), "");
  EXPECT_NE(payGift("12032026", 2 * gift), "");
}

}  // namespace
}  // namespace Tilvane
