/*
 * Taps booster buttons and checks what the controller answers, what it charges and what is left in
 * stock. A tap draws on the stock first, then on coins, then on a video, and leads to the shop
 * when none of these is there. Purse stands in for the coins and videos, so each test can set them
 * directly.
 */
#include <gtest/gtest.h>
#include <optional>

#include "Features/Puzzle/Boosters/BoosterController.h"
#include "Support/LevelServices.h"
#include "Support/TestLevels.h"

namespace Tilvane {
namespace {

using Next = BoosterController::Answer::Next;

// Hints cost 50 coins.
struct Purse : ICurrencyHints {
  bool IsEnabled() const override { return true; }
  bool IsHintRVEnabled() const override { return true; }
  bool IsRVAvailable() const override { return hasVideos; }
  bool TryUseRV() override { return hasVideos; }
  int GetPrice(CurrencySinkPreset) const override { return 50; }
  bool CanAfford(CurrencySinkPreset) const override { return coins >= 50; }
  Record::UserResourceBalanceChangeInfo Purchase(CurrencySinkPreset) override {
    // Too few coins give an empty result and leave the balance alone.
    if (coins < 50) return {};
    coins -= 50;
    return {true, 0, -50};
  }

  int coins = 0;
  bool hasVideos = false;
};

class BoosterControllerTest : public testing::Test {
 protected:
  // "A" is spread over three rows; one tap paints two of its tiles.
  BoosterControllerTest() {
    device.configs->application = {
        {.boosterCount = 1, .boostersPerAds = 2, .boosterDefaultWordCount = 2, .hintType = "standard"}};
    // The services are built only now, once the configuration is filled in, so that the stock
    // starts at one hint.
    run.emplace(device);
    LevelInfo level;
    level.size = "6x4";
    level.categories = 4;
    // Character codes divisible by 4 are d, h, l, p, t and x, which gives "A" its six tiles. Each
    // of the other 18 letters is a category of its own.
    for (char i = 'a'; i < 'a' + 24; ++i) level.cells.push_back({{i}, i % 4 ? std::string{i} : "A"});
    board = run->loader.LoadLevel(level);
    boosters.emplace(*board, run->users, run->cipherWords, device.configs, purse, run->random);
  }

  BoosterState State() { return boosters->Buttons().front().state; }
  int Count() { return boosters->Buttons().front().count; }
  Next Tap() { return boosters->Use(BoosterType::ShowColorHint).next; }

  // Members are destroyed in reverse order, so the controller goes before the board and services
  // it was built on.
  Device device;
  Purse purse;
  std::optional<LevelServices> run;
  std::unique_ptr<BoardModel> board;
  std::optional<BoosterController> boosters;
};

TEST_F(BoosterControllerTest, TheStockIsUsedFirst) {
  purse.coins = 100;
  EXPECT_EQ(State(), BoosterState::Available);
  EXPECT_EQ(Tap(), Next::Play);
  EXPECT_EQ(State(), BoosterState::PurchasableWithCurrency);
  EXPECT_EQ(Tap(), Next::Play);
  EXPECT_EQ(purse.coins, 50);
  EXPECT_EQ(Count(), 0);
}

TEST_F(BoosterControllerTest, VideosAreForThoseWhoAreShortOfCoins) {
  Tap();
  EXPECT_EQ(Tap(), Next::OpenShop);
  purse.hasVideos = true;
  EXPECT_EQ(State(), BoosterState::Rewardable);
  // The tap only asks for the video. The stock grows in AddForVideo, by the two hints configured
  // per video.
  EXPECT_EQ(Tap(), Next::ShowVideo);
  boosters->AddForVideo(BoosterType::ShowColorHint);
  EXPECT_EQ(Count(), 2);
  EXPECT_EQ(State(), BoosterState::Available);
}

TEST_F(BoosterControllerTest, TheTimerBoosterNeedsAPictureLevelAndTheSwitch) {
  for (const bool isPictureLevel : {false, true}) {
    for (const bool isSwitchedOn : {false, true}) {
      run->users.LevelData()->pictureLevel = isPictureLevel;
      device.configs->pictureLevelsData.timerEnabled = isSwitchedOn;
      // A new controller is built for each of the four combinations, so its buttons reflect the
      // values just set.
      boosters.emplace(*board, run->users, run->cipherWords, device.configs, purse, run->random);
      EXPECT_EQ(boosters->Buttons().back().type == BoosterType::PictureTimerHint,
                isPictureLevel && isSwitchedOn);
    }
  }
}

TEST_F(BoosterControllerTest, AHintThatCannotHelpCostsNothing) {
  Engine::Random random;
  // Paints until no tile is left that a hint could help. The taps below then try stock, video and
  // coins in turn, and none may be spent.
  while (!board->ShowColorHint(ColorHintType::Default, 9, random).empty()) {
  }
  EXPECT_EQ(Tap(), Next::Nothing);
  EXPECT_EQ(Count(), 1);
  run->users.UserData().boosterData->colorHintsCount = 0;
  purse.hasVideos = true;
  EXPECT_EQ(Tap(), Next::Nothing);
  purse.coins = 50;
  EXPECT_EQ(Tap(), Next::Nothing);
  EXPECT_EQ(purse.coins, 50);
}

TEST_F(BoosterControllerTest, AHintPaintsAsManyTilesAsTheBoardsSizeAllows) {
  device.configs->application.boosterDefaultWordCount_7x5 = 3;
  // This destroys the board the old controller was built on, so a new controller is needed before
  // the next tap. The 7x5 setting of 3 must win over the default of 2.
  board = run->loader.LoadLevel(TestLevels::Words("7x5"));
  boosters.emplace(*board, run->users, run->cipherWords, device.configs, purse, run->random);
  Tap();
  EXPECT_EQ(std::ranges::count_if(board->VisibleTiles(), &Tile::isColorHintActivate), 3);
}

}  // namespace
}  // namespace Tilvane
