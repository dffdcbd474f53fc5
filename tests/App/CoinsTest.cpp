/*
 * Runs the game through scripted players and checks that coins are paid, charged and shown
 * correctly. The tests change the configuration, wait, tap or call services directly, then compare
 * the balance held by CurrencyService with the counter in the scene. Direct requests for a video
 * go through Request, which turns the result of a coroutine into a value that can be read later.
 * The tests with KillAtEveryFrame cut a flow short and check what is left, so a payment may be
 * neither lost nor doubled. Scripted ads are declared before the player that installs them and so
 * outlive it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

#include "Engine/Widgets/CountLabel.h"
#include "Features/Common/Config/ConfigsContentSyncer.h"
#include "Features/Common/Config/RemoteConfigs.h"
#include "Features/Economy/Ads/TestVideoScreen.h"
#include "Features/Economy/Currency/CurrencyRVMediator.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Support/ChangedAssets.h"
#include "Support/LevelPlayer.h"
#include "Support/MenuPlayer.h"
#include "Support/ScriptedAds.h"

namespace Tilvane {

namespace {

using testing::ElementsAre;

// Gives what the service reports, which is 0 while coins are switched off even if the saved game
// holds some.
int Balance(Player& player) { return player.Get<CurrencyService>().Core().Balance(); }

// The number on screen, if the counter is visible.
std::optional<int> Counter(Player& player) {
  const Engine::SceneObject* text = player.Find("currencyText");
  // A missing object gives nullopt, which equals no number, so a comparison with an amount fails
  // without reading a null pointer.
  return text ? std::optional(text->Find<Engine::CountLabel>()->Value()) : std::nullopt;
}

// Runs a request and keeps its answer.
class Request {
 public:
  // The task is moved into the parameter of Keep and so lives in that coroutine's frame for as
  // long as it is suspended.
  explicit Request(Engine::Task<bool> task) { _work.Start(Keep(std::move(task))); }
  // Empty until the task has returned, so a comparison with false also fails for a request that is
  // still waiting.
  std::optional<bool> answer;

 private:
  // Writes through this, so a Request has to stay at its address while the task runs.
  Engine::Task<> Keep(Engine::Task<bool> task) { answer = co_await std::move(task); }
  Engine::TaskScope _work;
};

// The Request is built directly in the caller's variable, without a move, so the pointer held by
// its coroutine stays valid.
Request AskForCoins(Player& player) {
  return Request(player.Get<CurrencyRVMediator>().Use(AnalyticsLevelType::standard));
}

TEST(CoinsTest, SwitchedOffCoinsAreNeitherShownNorLost) {
  Player player;
  player.Wait(1);
  EXPECT_EQ(Balance(player), 200);

  // The switch takes effect with the launch that follows, on the same saved game.
  player.Setup().configure = [](Config::RemoteConfigs& configs) { configs.currencyData.enabled = false; };
  player.Launch();
  player.Wait(1);
  auto& coins = player.Get<CurrencyService>();
  EXPECT_FALSE(coins.Core().AddFromLevel(10));
  EXPECT_EQ(Balance(player), 0);
  EXPECT_TRUE(coins.Hints().TryUseRV());
  EXPECT_FALSE(coins.OverlayService().Overlay());

  player.Setup().configure = nullptr;
  player.Launch();
  player.Wait(1);
  // The 200 coins are back, and the refused 10 were not added in the meantime.
  EXPECT_EQ(Balance(player), 200);
}

TEST(CoinsTest, ConfigurationRequestsCarryTheLevelAndTheCoinsOfThisRun) {
  for (const bool hasCoins : {true, false}) {
    Player player({.configure = [=](auto& configs) { configs.currencyData.enabled = hasCoins; }});
    player.Wait(1);
    player.Get<UserDataProvider>().UpdateLevelId(12);
    // Added to the first 200, this makes 240. With coins switched off the request has to carry 0,
    // although these 40 are in the saved data.
    player.Get<UserDataProvider>().UserData().currencyData.balance.AddFree(40);

    ConfigRequestData request;
    player.Get<ConfigsContentSyncer>().RequestedDataUpdate(request);
    EXPECT_TRUE(request.isUpdated);
    EXPECT_EQ(request.userLevel, 12);
    EXPECT_EQ(request.userMoney, hasCoins ? 240 : 0);
  }
}

TEST(CoinsTest, TheDailyGiftStartsWithoutAFirstGiftAndFollowsItsSwitch) {
  Player player(
      {.configure = [](Config::RemoteConfigs& configs) { configs.currencyData.sourceInitial = 0; }});
  player.Wait(1);
  player.SetDate("2026-03-11 08:00");
  EXPECT_TRUE(player.Get<CurrencyService>().Daily().IsRewardAvailable());
  // The new function replaces the earlier one completely, so the first gift has to be set to 0
  // here again.
  player.Setup().configure = [](Config::RemoteConfigs& configs) {
    configs.currencyData.sourceInitial = 0;
    configs.currencyData.enableDailyReward = false;
  };
  player.Launch();
  player.Wait(1);
  EXPECT_FALSE(player.Get<CurrencyService>().Daily().IsRewardAvailable());
}

TEST(CoinsTest, TheFirstGiftIsPaidOnceWhereverTheGameIsKilled) {
  // With coins switched off the first launch pays nothing, which leaves the first gift to the
  // launch that is killed below.
  Player player({.configure = [](Config::RemoteConfigs& configs) { configs.currencyData.enabled = false; }});
  player.Wait(1);
  player.Setup().configure = nullptr;
  player.KillAtEveryFrame(
      [&] {
        player.Launch();
        player.Wait(1);
      },
      [&] {
        // A gift that the kill interrupted may still be paid now. A lost one would leave 0, a
        // doubled one 400.
        player.Wait(1);
        EXPECT_EQ(Balance(player), 200);
      });
}

TEST(CoinsTest, TheDailyGiftIsPaidOnceWhereverTheGameIsKilled) {
  MenuPlayer player;
  player.SetDate("2026-03-11 08:00");
  player.Launch();
  const auto collectIfOffered = [&] {
    player.Wait(2);
    // The popup is missing when the gift was collected before the kill, so this tap is allowed to
    // find nothing.
    player.TryTap("CurrencyDailyPopup/continueButton");
    player.Wait(2.5);
    EXPECT_EQ(Balance(player), 250);
    EXPECT_EQ(Counter(player), 250);
  };
  std::set<int> found;
  player.KillAtEveryFrame(collectIfOffered, [&] {
    // Read before the popup is answered: 200 if the kill came before the payment, 250 if it came
    // after.
    found.insert(Balance(player));
    collectIfOffered();
  });
  // The set is sorted and has no duplicates, so this demands kills on both sides of the payment
  // and no other amount.
  EXPECT_THAT(found, ElementsAre(200, 250));
}

TEST(CoinsTest, TheCounterFollowsTheBalanceThroughALevelAndItsWin) {
  ScriptedAds ads;
  LevelPlayer player(20, {.install = ads.Installer()});
  EXPECT_EQ(Counter(player), 200);
  player.Tap("rvButton");
  player.Wait(2);
  // The video pays 30 on top of the first 200.
  EXPECT_EQ(Counter(player), 230);

  while (player.PlayMove()) {
  }
  ASSERT_TRUE(player.WaitFor("WinScreen"));
  EXPECT_GT(Balance(player), 230) << "the win is paid at once";
  // The coins are still on their way, so the counter has to lag behind the balance here.
  player.Wait(0.2);
  EXPECT_EQ(Counter(player), 230) << "and shown when its coins arrive";
  player.WaitUntil([&] { return Counter(player) == Balance(player); });
}

TEST(CoinsTest, CoinsArePaidAlthoughTheCounterFailsToLoad) {
  ChangedAssets assets;
  // Without this asset there is no counter, but the video and the win still have to change the
  // balance.
  assets.Remove("CurrencyOverlay");
  ScriptedAds ads;
  PlayerSetup setup{.install = ads.Installer()};
  setup.assets = assets.Path();
  LevelPlayer player(20, setup);
  EXPECT_EQ(Counter(player), std::nullopt);
  player.Tap("rvButton");
  player.Wait(2);
  EXPECT_EQ(Balance(player), 230);

  while (player.PlayMove()) {
  }
  ASSERT_TRUE(player.WaitFor("WinScreen"));
  player.Wait(6);
  EXPECT_GT(Balance(player), 230);
}

TEST(CoinsTest, AHintIsChargedExactlyWhenItIsShownWhereverTheGameIsKilled) {
  LevelPlayer player(20);
  // With no hints in stock, the tap has to pay with coins: 200 - 60 = 140.
  player.User().UserData().boosterData->colorHintsCount = 0;
  // Saved before the kills, so that a relaunched game also starts without hints.
  player.User().Save();
  player.Wait(0.1);
  std::set<int> found;
  player.KillAtEveryFrame([&] { player.Tap("ShowColorHint"); },
                          [&] {
                            const auto& tiles = player.User().UserData().defaultLevelData->tileData;
                            const bool isShown = std::ranges::any_of(tiles, &Tile::isColorHintActivate);
                            // Payment and hint have to be saved together. A paid hint that is not
                            // shown, or a shown one that is not paid, fails here.
                            EXPECT_EQ(Balance(player), isShown ? 140 : 200);
                            EXPECT_EQ(player.User().UserData().boosterData->colorHintsCount, 0);
                            found.insert(Balance(player));
                          });
  // Both outcomes must have occurred, otherwise the kills missed one side of the purchase.
  EXPECT_THAT(found, ElementsAre(140, 200));
}

TEST(CoinsTest, TheTestVideoPaysOnlyWhenItIsWatchedToItsEnd) {
  Player player;
  player.Wait(1);
  // Both passes share one player, so the unwatched video comes first: it leaves 200 coins and no
  // used video, and the watched one then makes 230 and one.
  for (const bool isWatched : {false, true}) {
    const Request request = AskForCoins(player);
    // Half a second short of the end, or half a second past it.
    player.Wait(TestVideoScreen::Seconds + (isWatched ? 0.5 : -0.5));
    EXPECT_EQ(AskForCoins(player).answer, false) << "one video at a time";
    player.Tap("TestVideoScreen/closeButton");
    player.Wait(0.5);
    EXPECT_EQ(request.answer, isWatched);
    EXPECT_EQ(Balance(player), isWatched ? 230 : 200);
    EXPECT_EQ(player.Get<UserDataProvider>().UserData().currencyData.usedRVs, isWatched ? 1 : 0);
  }
}

TEST(CoinsTest, ARequestForAVideoIsAlwaysAnswered) {
  struct FailingAds : ScriptedAds {
    Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override {
      // Without co_await or co_return this is an ordinary function, so the exception leaves the
      // call itself and not the returned task. The request still has to be answered with false.
      if (fails) throw std::runtime_error("no player");
      return ScriptedAds::ShowRewardedVideoAsync(payload);
    }
    bool fails = true;
  } ads;
  LevelPlayer player(20, {.install = ads.Installer()});
  EXPECT_EQ(AskForCoins(player).answer, false);
  ads.fails = false;
  ads.video = ScriptedAds::Video::ClosedEarly;
  EXPECT_EQ(AskForCoins(player).answer, false);
  player.Wait(1);
  // A video that was closed early or failed is no reason to report a missing connection.
  EXPECT_FALSE(player.Find("NoInternetConnectionPopup"));

  ads.video = ScriptedAds::Video::NoneAvailable;
  // Both requests are refused before the popup is looked for. One tap then has to close it for
  // good, which a second popup would prevent.
  for (int i = 0; i < 2; ++i) EXPECT_EQ(AskForCoins(player).answer, false);
  player.Wait(1);
  player.Tap("NoInternetConnectionPopup/noButton");
  player.Wait(1);
  EXPECT_FALSE(player.Find("NoInternetConnectionPopup")) << "two requests open one popup";
  EXPECT_EQ(Balance(player), 200);

  ads.video = ScriptedAds::Video::Earned;
  // Granted after five refusals, so none of them has left the mediator busy.
  EXPECT_EQ(AskForCoins(player).answer, true);
}

TEST(CoinsTest, AVideoCarriesTheLevelNumberOfItsPlacement) {
  ScriptedAds ads;
  LevelPlayer player(20, {.install = ads.Installer()});
  player.User().UserData().pictureLevelsData.levelId = 7;
  // Three completed days make the daily number 4, one more than their count.
  player.User().UserData().dailyData.completedDates = {"01032026", "02032026", "03032026"};
  const std::string id = player.Level().levelUniqId;
  // For coins the level type picks the number: 20 for the standard level, 7 for the picture. The
  // daily hint takes the daily number 4 although its type is picture_mode, so there the placement
  // decides.
  const std::pair<AnalyticsLevelType, AdsShowPayload> cases[] = {
      {AnalyticsLevelType::standard, {"coins_rewarded", id, "standard", 20}},
      {AnalyticsLevelType::picture_mode, {"coins_rewarded", id, "picture_mode", 7}},
      {AnalyticsLevelType::daily, {"day_unlock", id, "daily", 4}},
      {AnalyticsLevelType::picture_mode, {"daily_hint", id, "picture_mode", 4}},
  };
  for (const auto& [levelType, payload] : cases) {
    EXPECT_EQ(Request(player.Get<RewardAdsController>().ShowRewardAd(payload.placement, levelType)).answer,
              true);
    EXPECT_EQ(ads.videos.back(), payload) << payload.placement;
  }
}

}  // namespace

}  // namespace Tilvane
