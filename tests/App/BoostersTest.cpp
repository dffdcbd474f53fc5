/*
 * Starts a player on level 3 without hints and checks what a tap on a hint button costs, gives and
 * reports. A tap spends coins when the balance covers the price, otherwise turns to a rewarded
 * video, and ends in a popup when neither is to be had. Begin builds the player and has to run
 * before the helpers, which read through it. The ads script is shared with that player, so a test
 * sets the outcome of the next video between taps.
 */
#include <algorithm>
#include <gmock/gmock.h>
#include <set>

#include "Engine/Widgets/Label.h"
#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Support/LevelPlayer.h"
#include "Support/ScriptedAds.h"

namespace Tilvane {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr int Price = 60, CipherPrice = 45, CategoryPrice = 85;

// A player on level 3 who has used up the hints.
class BoostersTest : public testing::Test {
 protected:
  void Begin(int coins, bool hasCoinFeature = true) {
    const auto configure = [=](Config::RemoteConfigs& configs) {
      configs.application.boosterCount = 0;
      configs.application.categoryHintDefaultCount = 0;
      configs.anagramData.boosterAnagramCount = configs.blanksData.boosterCount = 0;
      configs.application.boostersPerAds = 2;
      configs.currencyData.enabled = hasCoinFeature;
      configs.currencyData.sourceInitial = coins;
      configs.currencyData.priceHintDefault = Price;
      configs.currencyData.priceHintAnagram = CipherPrice;
      configs.currencyData.priceHintCategory = CategoryPrice;
      // One video uses up the allowance, so a test can reach the state without videos in a single
      // tap.
      configs.currencyData.limitNumsHintRV = 1;
    };
    // Replacing the player destroys the previous one first, so a test may call Begin again, as the
    // loop over the other hints does.
    player.emplace(3, PlayerSetup{.configure = configure, .install = ads.Installer()});
    // Events from the start of the game are dropped, so the tests can compare whole lists.
    player->Events().all.clear();
  }

  void Tap() {
    player->Tap("ShowColorHint");
    player->Wait(0.5);
  }
  ICurrencyCore& Coins() { return player->Get<CurrencyService>().Core(); }
  int Stock() { return player->User().UserData().boosterData->colorHintsCount; }
  // The level clock must stand still for three seconds under the popup and run again once it is
  // closed.
  void ExpectClockToWaitForTheErrorPopup() {
    const int time = player->User().LevelTime();
    player->Wait(3);
    EXPECT_EQ(player->User().LevelTime(), time);
    player->Tap("NoInternetConnectionPopup/noButton");
    player->Wait(3);
    EXPECT_GT(player->User().LevelTime(), time);
  }
  bool IsHinted() { return std::ranges::any_of(player->Level().tileData, &Tile::isColorHintActivate); }

  ScriptedAds ads;
  std::optional<LevelPlayer> player;
};

TEST_F(BoostersTest, AHintIsBoughtAtTheShownPriceAndUsedAtOnce) {
  Begin(100);
  ASSERT_TRUE(player->Find("ShowColorHint/price"));
  EXPECT_EQ(player->Find("ShowColorHint/price-text")->Find<Engine::Label>()->Text(), "60");
  Tap();
  EXPECT_TRUE(IsHinted());
  EXPECT_EQ(Coins().Balance(), 40);
  EXPECT_THAT(player->Events().Names(), ElementsAre("g_item_used", "g_item_collected", "g_item_used"));
  EXPECT_THAT(
      player->Events().Of("g_item_used"),
      ElementsAre(AllOf(HasSubstr("level_num=3 "), HasSubstr("item_name='coins' is_free=true item_diff=60")),
                  HasSubstr("item_name='booster_hint' is_free=true item_diff=1 ")));
  EXPECT_THAT(player->Events().Of("g_item_collected"),
              ElementsAre("is_free=true placement='gamescreen' item_source='purchase_with_coins' level_num=3 "
                          "random_level=false item_amount=0 item_diff=1 item_name='booster_hint' "
                          "level_type='standard' free_coins=40 paid_coins=0"));

  // With 40 coins left the price of 60 is out of reach, so the button offers a video instead.
  EXPECT_TRUE(player->Find("ShowColorHint/video"));
  Coins().AddFromShop(Price);
  EXPECT_TRUE(player->Find("ShowColorHint/price"));
  Tap();
  // The shop coins raise the balance to 100, but only 40 of those were free, so at least 20 paid
  // ones go into this hint and it is no longer reported as free.
  EXPECT_THAT(player->Events().Of("g_item_used").back(), HasSubstr("is_free=false"));
}

TEST_F(BoostersTest, EveryOtherHintHasItsOwnPriceVideoAndEvents) {
  const struct {
    bool LevelInfo::* kind;
    std::string button, item, placement;
    int price;
  } boosters[] = {
      {&LevelInfo::anagram, "Anagram", "booster_anagram", "booster_anagram", CipherPrice},
      {&LevelInfo::blanks, "Blanks", "booster_blank", "booster_blank", CipherPrice},
      {&LevelInfo::hardLevel, "CategoryHint", "booster_category", "booster_rewarded", CategoryPrice}};
  for (const auto& booster : boosters) {
    SCOPED_TRACE(booster.button);
    // The balance equals the price, so the first tap leaves 0 and the second has to fall back on a
    // video.
    Begin(booster.price);
    // The search has no upper limit and needs a level of each kind from 20 on.
    int level = 20;
    while (!(player->Get<DefaultLevelsContentSyncer>().GetLevelData(level).*booster.kind)) ++level;
    player->User().UpdateLevelId(level);
    player->OpenLevel();
    player->Wait(1.5);
    player->ReadTutorials();

    const auto item = HasSubstr("item_name='" + booster.item + "'");
    player->Tap(booster.button);
    player->Wait(1);
    EXPECT_EQ(Coins().Balance(), 0);
    player->Tap(booster.button);
    player->Wait(0.5);
    EXPECT_EQ(ads.videos.back().placement, booster.placement);
    EXPECT_TRUE(player->Find(booster.button + "/count"));
    // The second tap adds no use: the video fills the stock and leaves the hint for later.
    EXPECT_THAT(player->Events().Of("g_item_used"), ElementsAre(HasSubstr("item_name='coins'"), item));
    EXPECT_THAT(player->Events().Of("g_item_collected"),
                ElementsAre(AllOf(item, HasSubstr("'purchase_with_coins'"), HasSubstr("item_amount=0 ")),
                            AllOf(item, HasSubstr("'ad_rewarded'"))));
  }
}

TEST_F(BoostersTest, AKillNeverChargesOrGivesTwice) {
  Begin(100);
  std::set<int> balances;
  player->KillAtEveryFrame([&] { Tap(); },
                           [&] {
                             // Charge and hint must be saved together: after a kill the balance is
                             // 40 with the hint shown or 100 without it, and the bought hint is
                             // not left in the stock.
                             EXPECT_EQ(Coins().Balance(), IsHinted() ? 100 - Price : 100);
                             EXPECT_EQ(Stock(), 0);
                             balances.insert(Coins().Balance());
                           });
  // Both outcomes must occur, which shows that the kills fell on either side of the purchase.
  EXPECT_THAT(balances, ElementsAre(40, 100));
}

TEST_F(BoostersTest, AWatchedVideoFillsTheStockWithoutUsingIt) {
  Begin(0, false);
  ads.video = ScriptedAds::Video::ClosedEarly;
  Tap();
  EXPECT_EQ(Stock(), 0);
  EXPECT_THAT(player->Events().all, IsEmpty());

  ads.video = ScriptedAds::Video::Earned;
  Tap();
  EXPECT_EQ(ads.videos.back().placement, "booster_rewarded");
  EXPECT_FALSE(IsHinted());
  EXPECT_TRUE(player->Find("ShowColorHint/count"));
  EXPECT_THAT(
      player->Events().Of("g_item_collected"),
      ElementsAre(AllOf(HasSubstr("item_source='ad_rewarded'"), HasSubstr("item_amount=2 item_diff=2"))));
  player->Kill();
  player->Launch();
  player->Wait(1.5);
  Tap();
  EXPECT_TRUE(IsHinted());
  // The video gave two hints, they survived the kill, and the tap used one.
  EXPECT_EQ(Stock(), 1);
}

TEST_F(BoostersTest, APlayerWithoutCoinsOrVideosIsSentToTheShopAndTheClockWaits) {
  Begin(Price - 1);
  ads.video = ScriptedAds::Video::ClosedEarly;
  Tap();  // the last video of the day
  EXPECT_TRUE(player->Find("ShowColorHint/price"));
  // The only video is spent and 59 coins are one short of the price, so this tap can neither buy
  // nor show anything.
  Tap();
  ExpectClockToWaitForTheErrorPopup();
  EXPECT_EQ(Coins().Balance(), Price - 1);
  EXPECT_FALSE(IsHinted());
}

TEST_F(BoostersTest, TheClockWaitsWhileTheGameSaysThatThereIsNoVideo) {
  Begin(0);
  ads.video = ScriptedAds::Video::NoneAvailable;
  Tap();
  ExpectClockToWaitForTheErrorPopup();
  EXPECT_EQ(Stock(), 0);
}

}  // namespace
}  // namespace Tilvane
