/*
 * Checks what trivia leaves behind: saved progress, analytics events, coins, and the way back to
 * the menu when something fails. A typical test plays to a delicate moment, kills or interrupts
 * the game there, launches it again and compares the state and the reported events with what the
 * player had done. The fixture's ads can be held open or made to fail, so a test can stop the game
 * in the middle of an ad. Tests that need changed assets or another configuration build their own
 * player.
 */
#include <gmock/gmock.h>

#include "Engine/Widgets/Button.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/League/LeagueService.h"
#include "Modules/AppEvents/ApplicationEvents.h"
#include "Support/ChangedAssets.h"
#include "Support/ScriptedAds.h"
#include "Support/TriviaPlayer.h"

namespace Tilvane {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr const char* TriviaButton = "genericGameModesButtonView";
constexpr int AdMinimumLevel = 2;

// Matches an event that contains all the parts, in any order, so fields a test does not care about
// may change freely.
auto Has(const auto&... parts) { return AllOf(HasSubstr(parts)...); }

// Its interstitials stay open, and its videos fail, while the test says so.
struct UnsteadyAds : ScriptedAds {
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload ad) override {
    // Recorded before any waiting, so an ad that never finishes is still seen. A restart on level
    // 3 gives "OnRestart trivia 2 3", the level id being one less than its order.
    shown.push_back(ad.placement + " " + ad.levelType + " " + ad.levelId + " " +
                    std::to_string(ad.levelOrder));
    // Suspends on the game's own loop until the test clears the pointer. With no loop set the ad
    // ends at once.
    if (holdingLoop) co_await holdingLoop->Until([this] { return !holdingLoop; });
    co_return true;
  }
  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload ad) override {
    if (doVideosFail) throw std::runtime_error("on purpose");
    co_return co_await ScriptedAds::ShowRewardedVideoAsync(ad);
  }
  bool IsInLevelAdsAvailable(std::string_view) const override { return false; }

  std::vector<std::string> shown;
  Engine::Loop* holdingLoop = nullptr;
  bool doVideosFail = false;
};

class TriviaStateTest : public testing::Test {
 protected:
  // Restarting goes through a question first, so that button needs one tap more than the others.
  // Every tap is followed by settling, because the next button belongs to a screen that has just
  // opened.
  void Choose(const std::string& button) {
    player.Tap("TriviaGameScreen/pause");
    player.Settle();
    if (button == "restartButton") {
      player.Tap("askRestartButton");
      player.Settle();
    }
    player.Tap("PauseScreenWithAudio/" + button);
    player.Settle();
  }
  void PlaceWords(std::size_t count) {
    for (; count > 0; --count) {
      player.PlaceWord();
      player.Wait(1);
    }
  }
  void LoseFocus() {
    Engine::TaskScope call;
    // The call is started and not awaited. It gets 0.1 s of game time before its scope ends with
    // this function.
    call.Start(player.Get<Velmora::ApplicationEventsInvoker>().InvokeFocus(false));
    player.Wait(0.1);
  }
  std::vector<std::string> Events(std::string_view name) { return player.Events().Of(name); }

  // Must stay before the player, whose installer refers to it.
  UnsteadyAds ads;
  TriviaPlayer player{{.configure =
                           [](Config::RemoteConfigs& config) {
                             config.applovinAds.adMinimumLevel.defaultValue = AdMinimumLevel;
                           },
                       .install = ads.Installer()}};
};

TEST_F(TriviaStateTest, AWonLevelIsReportedAndSurvivesAKillBeforeItsLastAnimation) {
  player.Enter();
  player.Tap("continueButton");
  player.Settle();
  // The tutorial has two pages here, and reading the first one must not count as having seen it.
  EXPECT_FALSE(player.Progress().HasTutorialShown());
  player.Tap("hintContinueButton");
  player.Settle();
  PlaceWords(player.Level().PlayfieldWords.size() - 1);
  // The last word gets no second to land, unlike those before it. The kill comes 0.45 s after this
  // drop, while the win is still being animated.
  player.PlaceWord();
  player.Wait(0.15);
  // Once the last word is dropped the round is decided, so the pause button must not open
  // anything.
  player.TryTap("TriviaGameScreen/pause");
  player.Wait(0.3);
  EXPECT_FALSE(player.Find("PauseScreenWithAudio"));
  player.Kill();
  player.Launch();

  EXPECT_EQ(player.Progress().CurrentLevelIndex(), 1);
  EXPECT_TRUE(player.Progress().HasTutorialShown());
  EXPECT_THAT(Events("g_tutorial_step"),
              ElementsAre(Has("step_order=1", "tutorial_type='trivia'"), Has("step_order=2", "level_num=1")));
  EXPECT_THAT(Events("g_start_level"), ElementsAre(Has("level_type='trivia'", "level_num=1",
                                                       "level_status='new'", "categories_available=3")));
  EXPECT_THAT(Events("g_complete_category"), testing::SizeIs(player.Level().Categories.size()));
  EXPECT_THAT(Events("g_finish_level"), ElementsAre(Has("level_num=1", "result='win'", "lives=3")));
}

TEST_F(TriviaStateTest, ARestartedRoundDoesNotComeBackAfterAKillDuringTheAd) {
  // One level above the minimum, where a restart does ask for an interstitial.
  player.EnterLevel(AdMinimumLevel + 1);
  PlaceWords(1);
  player.Tap("ShowColorHint");
  player.Wait(0.5);
  // The ad stays open from here, which leaves the restart half done when the game is killed.
  ads.holdingLoop = &player.TheGame().Loop();
  Choose("restartButton");
  LoseFocus();
  player.Kill();
  // Released before the new launch, so that later ads neither wait nor use the loop of the killed
  // game.
  ads.holdingLoop = nullptr;
  player.Launch();
  player.Enter();

  EXPECT_THAT(ads.shown, ElementsAre("OnRestart trivia 2 3"));
  // One word had been placed before the restart, so an empty table shows that the old round was
  // not restored.
  for (const int card : player.Cards()) EXPECT_THAT(player.WordsIn(card), IsEmpty());
  EXPECT_THAT(Events("g_finish_level"),
              ElementsAre(Has("result='restart'", "level_status='new'", "hints_use=1")));
  EXPECT_THAT(Events("g_start_level").back(), Has("level_status='continue'", "level_attempt_num=1"));
}

TEST_F(TriviaStateTest, AtTheMinimumLevelOnlyTheMenuAsksForAnInterstitial) {
  ads.allowsInterstitials = true;
  player.EnterLevel(AdMinimumLevel);
  Choose("mainButton");

  EXPECT_TRUE(player.WaitFor(TriviaButton));
  // At exactly the minimum level the way to the menu brings an ad, which is listed with id 1 and
  // order 2.
  EXPECT_THAT(ads.shown, ElementsAre("main trivia 1 2"));
  EXPECT_THAT(Events("g_popup_show"), testing::Contains(Has("popup_name='pause'", "popup_type='click'")));
  EXPECT_THAT(Events("g_finish_level"),
              ElementsAre(AllOf(Has("result='quit'", "placement='trivia'", "categories_available=3"),
                                testing::Not(Has("league_")))));
}

TEST(TriviaRatingTest, ThePromptsEventNamesTheWonLevel) {
  TriviaPlayer player({.isOnline = true, .configure = [](Config::RemoteConfigs& config) {
                         config.rateUsData.levelsCompleted = {1};
                       }});
  player.EnterLevel(2);
  // Ends when no right word is left, which is when the level is won.
  while (player.RightWord()) {
    player.PlaceWord();
    player.Wait(1);
  }
  player.WaitFor("RateUsDialog");
  player.Wait(1);
  // The space after the 2 keeps the text from matching 20 or any other number that begins with 2.
  EXPECT_THAT(player.Events().Of("g_rateus_shown"), ElementsAre(Has("level_type='trivia'", "level_num=2 ")));
}

TEST(TriviaLeagueTest, ARoundThatIsGivenUpReportsTheLeague) {
  TriviaPlayer player({.isOnline = true, .configure = [](Config::RemoteConfigs& config) {
                         config.leagueData.activateAfterLevel = 0;
                       }});
  player.EnterLevel(1);
  LeagueService& league = player.Get<LeagueService>();
  // The league is made active first and then credited with a win, so that it has stars to report.
  // The assertion below guards against comparing with a zero that proves nothing.
  league.UpdateFeatureStatus();
  league.UpdateIsActiveForWin();
  league.IncreaseWinCounter();
  ASSERT_GT(league.StarsAmount(), 0);
  player.Tap("TriviaGameScreen/pause");
  player.Settle();
  player.Tap("mainButton");
  player.Settle();

  EXPECT_THAT(
      player.Events().Of("g_finish_level"),
      ElementsAre(Has("league_name='wooden'", "league_stars=" + std::to_string(league.StarsAmount()))));
}

TEST_F(TriviaStateTest, ALossClosesAPauseThatWasOpenedJustAfterTheDrop) {
  player.EnterLevel(1);
  for (int hearts = 3; hearts > 0; --hearts) {
    // The wait stands before the drop, so that earlier words are home again but the last one is
    // still on its way when the loop ends.
    player.Wait(1.6);
    player.MisplaceWord();
  }
  // Clicks the button object directly instead of tapping the screen, so the pause opens although
  // the losing drop has already been made.
  player.Find("TriviaGameScreen/pause")->Find<Engine::Button>()->Clicked();
  player.Settle();
  ASSERT_TRUE(player.Find("PauseScreenWithAudio"));
  // Long enough for the wrong word to come home and take the last heart. The loss must then
  // replace the pause with its own popup.
  player.Wait(1.5);

  EXPECT_FALSE(player.Find("PauseScreenWithAudio"));
  EXPECT_TRUE(player.TryTap("watchAdButton"));
}

TEST_F(TriviaStateTest, TheLosePopupStillAnswersAfterAVideoHasFailed) {
  player.EnterLevel(1);
  for (int hearts = 3; hearts > 0; --hearts) {
    player.Wait(1.6);
    player.MisplaceWord();
  }
  player.Wait(0.2);
  // An ordinary tap at this moment, 0.2 s after the losing drop, must have no effect.
  player.TryTap("TriviaGameScreen/pause");
  player.Wait(0.3);
  EXPECT_FALSE(player.Find("PauseScreenWithAudio"));
  player.Wait(1.5);
  ads.doVideosFail = true;
  player.Tap("watchAdButton");
  player.Settle();
  player.Tap("TriviaLosePopup/restartButton");
  player.WaitForTable();

  EXPECT_EQ(player.Hearts(), 3);
  // The request for a life is reported although its video failed, and the restart after it proves
  // that the popup was not left blocked.
  EXPECT_THAT(Events("g_popup_action"), ElementsAre(Has("action='add_live'", "popup_name='out_of_lives'"),
                                                    Has("action='restart'", "level_num=1")));
  EXPECT_THAT(Events("g_finish_level"), ElementsAre(Has("result='fail'", "reason='out_of_lives'")));
}

TEST_F(TriviaStateTest, CoinsFromAVideoBuyAHintAndNoKillLosesBoth) {
  const auto coins = [this] { return player.Get<CurrencyService>().Core().Balance(); };
  const auto hints = [this]() -> int& { return player.User().UserData().boosterData->colorHintsCount; };
  const int price = player.Get<CurrencyService>().Hints().GetPrice(CurrencySinkPreset::HintDefault);
  // At least one hint can be paid for, and with the stock at zero the next one has to be bought.
  player.Get<CurrencyService>().Core().AddFromLevel(price);
  hints() = 0;
  player.EnterLevel(1);
  player.Tap("rvButton");
  player.Wait(4);
  const int balance = coins();

  // The first function is the action that is interrupted and the second the check on what was
  // kept.
  player.KillAtEveryFrame(
      [this] {
        player.TapAt(player.Find("boosters")->CanvasPosition());
        player.Wait(0.5);
        EXPECT_THAT(Events("g_item_used"), ElementsAre(Has("item_name='coins'", "level_type='trivia'"),
                                                       Has("item_name='booster_hint'", "is_free=true")));
        EXPECT_THAT(Events("g_item_collected"),
                    testing::IsSupersetOf({Has("'ad_rewarded'", "placement='trivia'"),
                                           Has("'purchase_with_coins'", "placement='gamescreen'")}));
      },
      [&] {
        // A hint counts as its price whether it is in stock or already used. With a price of 100
        // and a balance of 150, the sum is 150 before the purchase, 50 + 100 * 1 after it, and the
        // same once the hint is used.
        EXPECT_EQ(coins() + price * (hints() + player.Progress().LevelSaveDelta().gameState.hintsUsed),
                  balance);
      });
}

TEST(TriviaEntryTest, ALanguageWithoutLevelsHasNoButton) {
  ChangedAssets assets;
  // The only entry is for German, so the default language finds no levels and must not offer the
  // mode.
  assets.Write("TriviaLevelContainer",
               R"({"_levelData":[{"_localeId":"DE","_levelDataList":"levels/trivia/de"}]})");
  EXPECT_FALSE(MenuPlayer({.assets = assets.Path()}).Find(TriviaButton));
  EXPECT_TRUE(MenuPlayer({.language = "de", .assets = assets.Path()}).Find(TriviaButton));
}

TEST(TriviaEntryTest, ALevelThatCannotBeLoadedAgainLeadsToTheMenu) {
  ChangedAssets assets;
  // Starts as a copy of the shipped list, so that the first level opens normally and the list can
  // be emptied while it is played.
  assets.Write("TriviaLevelContainer", Engine::Catalog(ShippedAssets()).ReadText("TriviaLevelContainer"));
  TriviaPlayer player({.assets = assets.Path()});
  player.EnterLevel(1);
  assets.Write("TriviaLevelContainer", "{}");
  for (const char* button : {"TriviaGameScreen/pause", "askRestartButton", "restartScreen/restartButton"}) {
    player.Tap(button);
    player.Settle();
  }
  EXPECT_TRUE(player.WaitFor("play"));
}

TEST(TriviaEntryTest, AFailedEntryLeavesAMenuThatWorks) {
  // One case lacks the level files and the other a prefab the screen needs, so the entry fails for
  // two different reasons.
  for (const char* missing : {"levels/trivia/", "TriviaWinPopup"}) {
    ChangedAssets assets;
    assets.Remove(missing);
    MenuPlayer player({.assets = assets.Path()});
    player.Tap(TriviaButton);
    player.Settle();
    // Searched from the root of the scene, so a half-built screen left anywhere in it is found.
    EXPECT_FALSE(player.TheGame().Scene().Root().FindBelow("TriviaGameScreen")) << missing;

    player.Tap("play");
    EXPECT_TRUE(player.WaitUntil([&] { return !player.Find(TriviaButton); })) << missing;
  }
}

}  // namespace
}  // namespace Tilvane
