/*
 * Plays the game against scripted ads and checks when an ad may appear, what is reported about it,
 * and what it does to the level's clock, the music and the layout. Online describes a player with
 * a working network and the ads installed; TryInterstitial makes one attempt and reduces it to
 * "shown" or the reason in the failure event. SkipTime gets a test past the cool-down, while Wait
 * lets tasks, transitions and videos run. BannerTest repeats its layout checks for two screen
 * heights.
 */
#include <gmock/gmock.h>

#include "Engine/Sound/Speaker.h"
#include "Engine/Widgets/Scroll.h"
#include "Features/Common/Screens/UIPopupScreen.h"
#include "Features/Economy/Ads/AdsDataRepository.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Economy/Ads/TestVideoScreen.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Meta/Books/BooksFacade.h"
#include "Features/Meta/Gallery/GalleryHelper.h"
#include "Features/Meta/Gallery/GalleryService.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/AppEvents/ApplicationEvents.h"
#include "Platform/RuntimePlatform.h"
#include "Support/AllAds.h"
#include "Support/LevelPlayer.h"
#include "Support/MenuPlayer.h"
#include "Support/Shots.h"
#include "Support/Sight.h"
#include "Support/Started.h"

// The ad stack in the running game.
namespace Tilvane {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;
using Velmora::AdScript;
using Velmora::FloorType;
using Velmora::RuntimePlatform;

// The pause that must lie between two interstitials. A test below pins it down: refused 230 s
// after the last one, shown 10 s later.
constexpr auto CoolDown = 240s;
constexpr int TimedLevel = 39;

PlayerSetup Online(std::function<void(Config::RemoteConfigs&)> configure = {}) {
  return {.isOnline = true, .configure = std::move(configure), .install = UseAllAds};
}

// Empties the data behind the rate-us and special-offer popups, so that neither gets in the way of
// the buttons tapped after a win.
void WithoutPopupsAfterAWin(Config::RemoteConfigs& config) {
  config.rateUsData = {};
  config.specialOfferData.offersData.clear();
}

IAdsServiceFacade& Ads(Player& player) { return player.Get<IAdsServiceFacade>(); }

// The events repeat these values as level_id='id', level_type='standard' and level_num='7', so the
// 7 is independent of the level that a test gives the player.
AdsShowPayload At(std::string placement) { return {std::move(placement), "id", "standard", 7}; }

void CloseVideo(Player& player) {
  player.Tap("TestVideoScreen/closeButton");
  // Gives the screen time to go before the caller looks at the game again.
  player.Wait(0.3);
}

// Dismisses the popups that greet the player in the menu, one after another.
void DismissPopups(Player& player) {
  // The exchange reads hasFound and clears it, so another pass follows only if the last one
  // destroyed a popup. The half second after each pass lets the next popup in the queue appear; a
  // pass that finds none ends the loop.
  for (bool hasFound = true; std::exchange(hasFound, false); player.Wait(0.5)) {
    for (Engine::SceneObject* object : Sight::VisibleBelow(player.TheGame().Scene().Root())) {
      if (!object->Find<UIPopupScreen>()) continue;
      object->Destroy();
      hasFound = true;
    }
  }
}

// Closes the interstitial if one appears. Gives the reason of a refusal, or "shown".
std::string TryInterstitial(Player& player, const std::string& placement = "main") {
  // Started and not awaited, so that the test can close the video in the meantime. The result is
  // read only after that.
  const Started show(Ads(player).ShowInterstitialAsync(At(placement)));
  player.Wait(0.2);
  if (player.Find("TestVideoScreen")) CloseVideo(player);
  if (*show) return "shown";
  const auto& events = player.Events().all;
  // Searched from the end, so that the reason belongs to this attempt and not to an earlier one. A
  // refusal must have sent its event by now.
  const auto failed = std::ranges::find(events.rbegin(), events.rend(), "ad_interstitial_failed",
                                        &RecordedEvents::Event::name);
  return std::get<std::string>(*failed->params.Find("fail_reason"));
}

// --- The gates ---

TEST(AdsTest, ARefusedInterstitialIsReportedWithWhatDescribesThePlayer) {
  MenuPlayer player(
      Online([](auto& config) { config.applovinAds.gameplayInterInterval.defaultValue = 300; }));
  EXPECT_EQ(TryInterstitial(player), "inter_start_level") << "refused for the cool-down";
  EXPECT_THAT(player.Events().Of("ad_interstitial_failed"),
              ElementsAre("placement='main' level_num='7' level_id='id' level_type='standard' "
                          "fail_reason='inter_start_level'"));
  player.User().UpdateLevelId(40);
  EXPECT_EQ(TryInterstitial(player), "cooldown");
  // The cool-down is still running, so this reason also shows that the network is checked before
  // it.
  player.SetOnline(false);
  EXPECT_EQ(TryInterstitial(player), "network_error");
  player.SetOnline(true);

  player.SkipTime(CoolDown);
  // The 240 s that have passed are enough for "main" but not for the placements inside a level,
  // which wait for the 300 s configured above.
  for (const char* placement : {"InLevel", "daily_InLevel", "OnTriviaScreen"})
    EXPECT_EQ(TryInterstitial(player, placement), "cooldown") << placement;
  // "main" is past its cool-down, so the cheat alone refuses here.
  Ads(player).SetInterDisabledByCheats(true);
  EXPECT_EQ(TryInterstitial(player), "loaded_success");
  Ads(player).SetInterDisabledByCheats(false);
  // Placements are compared with their case: "inlevel" doesn't count as inside a level, so 240 s
  // are enough for it.
  EXPECT_EQ(TryInterstitial(player, "inlevel"), "shown");

  player.SkipTime(CoolDown);
  player.Get<AdScript>().formats.interstitial.show = AdScript::Show::DisplayFailure;
  EXPECT_EQ(TryInterstitial(player), "cooldown") << "a failed attempt restarts it";

  // The scripted display failure is still set. The reason must be the purchase all the same, so
  // the refusal comes before any attempt to display.
  player.SkipTime(CoolDown);
  player.Get<INoAdsPersistent>().Activate("no_ads", 7);
  EXPECT_EQ(TryInterstitial(player), "ads_removed");
}

TEST(AdsTest, EachKindOfAdBeginsAtItsLevel) {
  MenuPlayer player(
      Online([](auto& config) { config.applovinAds.gameplayInterEnabled.defaultValue = true; }));
  player.SkipTime(CoolDown);
  // The three values are, in order: enough progress for ads, the banner on screen, and ads inside
  // a level. The rows below switch them on one at a time: the first at 16, the second by 20, the
  // third by 30.
  const auto gatesAt = [&](int level) {
    player.User().UpdateLevelId(level);
    Ads(player).ShowBanner();
    return std::vector{Ads(player).HasPlayerEnoughProgressForAds(), player.Find("TestBanner") != nullptr,
                       Ads(player).IsInLevelAdsAvailable("InLevel")};
  };
  EXPECT_THAT(gatesAt(15), ElementsAre(false, false, false));
  EXPECT_THAT(gatesAt(16), ElementsAre(true, false, false));
  EXPECT_THAT(gatesAt(20), ElementsAre(true, true, false));
  EXPECT_THAT(gatesAt(30), ElementsAre(true, true, true));
  player.Notifier().RequestCoreGame({});
  player.Settle();
  EXPECT_FALSE(Ads(player).IsInLevelAdsAvailable("InLevel")) << "a level has just begun";

  player.Get<INoAdsPersistent>().Activate("no_ads", 7);
  Ads(player).ShowBanner();
  EXPECT_FALSE(player.Find("TestBanner"));
  // With the banner gone, the safe area must reach the lower edge of the scene again.
  EXPECT_EQ(player.TheGame().Scene().SafeArea().max, player.TheGame().Scene().Size());
  // Removing the ads takes away banners and interstitials, but the player can still choose a
  // rewarded video.
  EXPECT_TRUE(Ads(player).RewardedReady());
}

// --- Shows ---

TEST(AdsTest, AMoreProfitableInterstitialTakesAVideosPlaceIfTheConfigurationAllowsOnlyThat) {
  PlayerSetup setup = Online([](auto& config) {
    config.adsData.selectProfitable = true;
    config.adsData.excludedNetworks = {"Placeholder"};
  });
  // This replaces the installer that Online has set, so UseAllAds has to be called again. The
  // revenue is set once the container is built, because the script is one of its services.
  setup.install = [](Engine::ContainerBuilder& builder) {
    UseAllAds(builder);
    builder.OnBuilt(
        [](Engine::Container& services) { services.Get<AdScript>().formats.interstitial.revenue = 0.25; });
  };
  MenuPlayer player(setup);
  // A rewarded video is requested, but the event that follows must be that of an interstitial.
  const Started video(Ads(player).ShowRewardedVideoAsync(At("hint")));
  EXPECT_THAT(player.Events().Of("inter_needed"), SizeIs(1));
  EXPECT_THAT(player.Events().Of("inter_win_rewarded"), SizeIs(0));
}

TEST(AdsTest, AnInterstitialOutlivesItsCallerAndRestartsTheCoolDown) {
  LevelPlayer player(40, Online());
  player.SkipTime(CoolDown);
  {
    // The end of this block destroys the caller's task while the ad is on screen. The ad must
    // stay, and it must still hold back the menu that is requested here.
    const Started abandoned(Ads(player).ShowInterstitialAsync(At("OnMainMenu")));
    player.Get<ChangeRootStateNotifier>().RequestMainMenu();
  }
  player.Wait(2);
  ASSERT_TRUE(player.TheGame().Scene().Pointer().IsBlocked()) << "the transition stands still under the ad";
  // Passes a whole cool-down under the open ad. If the time counted from the showing, the attempt
  // 230 s after the closing would succeed; it has to be refused, so the closing is what restarts
  // it.
  player.SkipTime(CoolDown);
  CloseVideo(player);
  player.WaitFor("MainMenuScreen");
  player.SkipTime(CoolDown - 10s);
  EXPECT_EQ(TryInterstitial(player), "cooldown");
  player.SkipTime(10s);
  EXPECT_EQ(TryInterstitial(player), "shown");
}

TEST(AdsTest, TheWinScreensInterstitialComesOnceAndHoldsTheNextLevel) {
  LevelPlayer player(16, Online());
  player.SkipTime(CoolDown);
  // The first win comes after a skipped cool-down and brings the ad. Closing that ad restarts the
  // cool-down, so the second win must lead on without one.
  for (const bool isDue : {true, false}) {
    while (!player.Board().IsLevelComplete() && player.PlayMove()) player.Wait(2.5);
    player.WaitFor("WinScreen");
    player.WaitForTransition();
    player.Wait(2);
    player.Tap("next-level");
    player.Wait(3);
    ASSERT_EQ(player.Find("TestVideoScreen") != nullptr, isDue);
    if (isDue) CloseVideo(player);
    player.WaitFor("field");
    player.Wait(2);
    player.ReadTutorials();
  }
  EXPECT_THAT(player.Events().Of("inter_needed"), SizeIs(1));
}

TEST(AdsTest, ATimedLevelLosesNoSecondAndItsMusicComesBack) {
  // Declared before the player, so that it outlives the game that calls it.
  struct : Velmora::IApplicationEventsListener {
    Engine::Task<> OnPause(bool isPause) override { co_return pauses.push_back(isPause); }
    std::vector<bool> pauses;
  } listener;
  LevelPlayer player(TimedLevel, Online());
  player.Wait(6);
  const auto listening = player.Get<Velmora::ApplicationEventsInvoker>().AddListener(listener, {});
  const auto& speaker = player.Get<Engine::Speaker>();
  const double left = player.Level().LimitationTimeLeft();

  const Started video(Ads(player).ShowRewardedVideoAsync(At("hint")));
  // Stops half a second short of the video's length, when the reward must still be pending.
  player.Wait(TestVideoScreen::Seconds - 0.5);
  EXPECT_FALSE(video.IsDone());
  // Keeps both OnPause tasks alive while the waits below run them.
  Engine::TaskScope minimizing;
  // The application goes to the background and returns while the video is up. The return must not
  // start the music under it, which is why the speaker is checked before the closing.
  for (const bool isPaused : {true, false}) minimizing.Start(player.TheGame().OnPause(isPaused));
  player.Wait(10);
  EXPECT_TRUE(*video) << "paid while it is still on screen";
  EXPECT_TRUE(speaker.IsPaused());
  EXPECT_NEAR(player.Level().LimitationTimeLeft(), left, 0.02);

  CloseVideo(player);
  EXPECT_FALSE(speaker.IsPaused());
  // Just the pair sent through OnPause may arrive: to the listeners, a video must not look like a
  // pause of the application.
  EXPECT_THAT(listener.pauses, ElementsAre(true, false));
  player.Wait(2);
  // The clock runs again. The 0.3 s in CloseVideo and these 2 s make about 2.3, which the
  // tolerance of 1 covers.
  EXPECT_NEAR(player.Level().LimitationTimeLeft(), left - 2, 1);
}

// Nobody waits for these two interstitials: the level enters while they are on screen.
TEST(AdsTest, ATimedLevelThatEntersUnderAnInterstitialLosesNoSecond) {
  // Begins one level earlier, so that the win leads into the timed level with its full limit.
  LevelPlayer player(TimedLevel - 1, Online(WithoutPopupsAfterAWin));
  // Returns the time that is left when the transition has ended.
  const auto enterUnderAd = [&](const char* button) {
    player.SkipTime(CoolDown);
    player.Tap(button);
    player.WaitFor("TestVideoScreen");
    player.Wait(10);
    // Time passes under the ad both by running and by skipping. If either counted, the result
    // would lack 10 s or 30 s, far more than the tolerance of 0.5.
    player.SkipTime(30s);
    CloseVideo(player);
    player.WaitForTransition();
    EXPECT_TRUE(player.Find("field"));
    EXPECT_FALSE(player.Get<Engine::Speaker>().IsPaused());
    return player.Level().LimitationTimeLeft();
  };

  while (!player.Board().IsLevelComplete() && player.PlayMove()) player.Wait(2.5);
  player.WaitFor("WinScreen");
  player.Wait(4);
  const float afterWin = enterUnderAd("next-level");
  EXPECT_NEAR(afterWin, player.Level().limitationTimeLimit, 0.5);
  player.Wait(2);
  player.ReadTutorials();
  player.PlayMove();
  player.Wait(6);
  // Without this check, the comparisons around it would also pass with a clock that never starts.
  ASSERT_LT(player.Level().LimitationTimeLeft(), afterWin - 1) << "the clock runs";

  player.Get<BooksFacade>().SetStartPopupShown();
  player.LaunchToMenu();
  player.Wait(2);
  DismissPopups(player);
  // Taken in the menu, when part of the limit is already used. The level must go on from this
  // value and not from a fresh limit.
  const float left = player.Level().LimitationTimeLeft();
  EXPECT_NEAR(enterUnderAd("play"), left, 0.5);
  EXPECT_THAT(player.Events().Of("inter_needed"), ElementsAre(HasSubstr("'win'"), HasSubstr("'main'")));
}

TEST(AdsTest, WithoutANetworkTheGamePlaysOnAndAVideoFollowsItsReturn) {
  LevelPlayer player(20, {.install = UseAllAds});
  // The refusal comes at once, so the result can be read from the temporary without waiting.
  EXPECT_FALSE(*Started(Ads(player).ShowRewardedVideoAsync(At("hint"))));
  EXPECT_THAT(player.Events().Of("ad_rewarded_failed"), ElementsAre(HasSubstr("network_error")));
  EXPECT_TRUE(player.PlayMove());

  // The baseline: if the count is the same once a video is ready, no load has failed since the
  // network came back.
  const std::size_t failures = player.Events().Of("ad_rewarded_load_failed").size();
  player.SetOnline(true);
  player.WaitUntil([&] { return Ads(player).RewardedReady(); }, 16);
  EXPECT_THAT(player.Events().Of("ad_rewarded_load_failed"), SizeIs(failures))
      << "the first retry has filled";
}

TEST(AdsTest, TheLastEcpmIsAnnouncedAndKeptForTheNextLogin) {
  MenuPlayer player(Online());
  double announced = 0;
  const auto listening =
      Ads(player).InterstitialAdLoaded.Subscribe([&](double revenue) { announced = revenue; });
  player.Get<AdScript>().formats.interstitial.revenue = 0.25;
  player.SkipTime(CoolDown);
  EXPECT_EQ(TryInterstitial(player), "shown");
  EXPECT_EQ(announced, 0.25);
  // Without a network the new launch can load no ad, so the value checked next can only be the
  // saved one.
  player.SetOnline(false);
  player.Launch();
  EXPECT_EQ(player.Get<Velmora::IAdsEcpmProvider>().AdEcpm(), 0.25);

  auto& saved = player.Get<AdsDataRepository>();
  saved.UpdateEcpm(1);
  saved.Clear();
  // The file is looked at after a short wait, which gives the repository time to act on the disk.
  player.Wait(0.1);
  EXPECT_EQ(saved.AdEcpm(), 0);
  EXPECT_FALSE(std::filesystem::exists(player.DataFolder() / "ads_data.sav"));
  // Clearing must not end the saving: a new value brings the file back.
  saved.UpdateEcpm(2);
  player.Wait(0.1);
  EXPECT_TRUE(std::filesystem::exists(player.DataFolder() / "ads_data.sav"));
}

// --- Platforms ---

TEST(AdsTest, ThePlatformDecidesWhichStrategiesAreReached) {
  // Each row gives the platform, the configured floor types and the units that must be reached.
  // The first and third rows differ only in the platform: with the same types, Desktop must end at
  // the plain units that Android reaches with Levels and Control.
  const struct {
    RuntimePlatform platform;
    FloorType interstitial, rewarded;
    std::string interstitialUnit, rewardedUnit;
  } cases[] = {
      {RuntimePlatform::Desktop, FloorType::Dynamic, FloorType::DynamicV3, "android-interstitial",
       "android-rewarded"},
      {RuntimePlatform::Android, FloorType::Levels, FloorType::Control, "android-interstitial",
       "android-rewarded"},
      {RuntimePlatform::Android, FloorType::Dynamic, FloorType::DynamicV3, "android-interstitial-dynamic",
       "android-rewarded-v3"},
      {RuntimePlatform::IPhone, FloorType::Levels, FloorType::Control, "ios-interstitial-high",
       "ios-rewarded-control"},
  };
  for (auto test : cases) {
    // New for each row, and declared before the player, which keeps using it through the pointer.
    LocalBackend backend;
    MenuPlayer player({.isOnline = true,
                       .backend = &backend,
                       .configure =
                           [&](auto& config) {
                             config.adsFloor.activateFloorLogic = true;
                             config.adsFloor.interstitialFloorType = test.interstitial;
                             config.adsFloor.rewardedFloorType = test.rewarded;
                           },
                       .install =
                           [&](auto& builder) {
                             UseAllAds(builder);
                             // The type of builder is deduced, so the word "template" is needed;
                             // without it the "<" would be read as a comparison.
                             builder.template Replace<RuntimePlatform>(test.platform);
                           }});
    player.WaitUntil([&] { return Ads(player).RewardedReady() && player.Find("MainMenuScreen"); });
    player.Settle();
    player.SkipTime(CoolDown);
    EXPECT_EQ(TryInterstitial(player), "shown");
    const Started video(Ads(player).ShowRewardedVideoAsync(At("hint")));
    EXPECT_THAT(player.Events().Of("inter_needed"),
                ElementsAre(HasSubstr("'test-" + test.interstitialUnit + "'")));
    EXPECT_THAT(player.Events().Of("rewarded_needed"),
                ElementsAre(HasSubstr("'test-" + test.rewardedUnit + "'")));
    // The third row is the only one whose rewarded unit ends with "v3", so it alone must report
    // the floor of 1.5.
    EXPECT_EQ(player.Events().Of("rewarded_needed").at(0).contains("ad_floor='1.5'"),
              test.rewardedUnit.ends_with("v3"));
  }
}

// --- The banner ---

class BannerTest : public testing::TestWithParam<int> {
 protected:
  // A list clips its items, so only the list itself has to end above the banner.
  static bool IsInList(const Engine::SceneObject& object) {
    // Climbs from parent to parent until a Scroll turns up or the root is passed. The object
    // itself isn't examined, so an outermost list is still checked against the banner, while a
    // list within a list isn't.
    const Engine::SceneObject* parent = object.Parent();
    return parent && (parent->Find<Engine::Scroll>() || IsInList(*parent));
  }

  static void ExpectNothingCovered(Player& player, const std::string& screen) {
    SCOPED_TRACE(screen);
    LeaveShot(player, Engine::Fill("{0}-{1}", screen, GetParam()));
    const Engine::SceneObject* banner = player.Find("TestBanner");
    // A failure leaves only this helper; the test goes on to its next screen.
    ASSERT_TRUE(banner);
    int buttons = 0;
    for (const Engine::SceneObject* object : Sight::VisibleBelow(player.TheGame().Scene().Root())) {
      const bool isButton = object->Find<Engine::Button>();
      // Counted before the filter, so buttons inside lists are included.
      buttons += isButton;
      if (!(isButton || object->Find<Engine::Scroll>()) || IsInList(*object)) continue;
      // Coordinates grow downwards: an object has to begin at 0 or below and end no lower than the
      // banner's upper edge.
      EXPECT_GE(object->CanvasRect().min.y, 0) << object->Name();
      EXPECT_LE(object->CanvasRect().max.y, banner->CanvasRect().min.y) << object->Name();
    }
    // Guards against a pass on an empty screen, where the loop would have had nothing to compare.
    EXPECT_GE(buttons, 2);
  }
};

TEST_P(BannerTest, ItCoversNothingOfBoardWinScreenAndMenu) {
  PlayerSetup setup = Online(WithoutPopupsAfterAWin);
  setup.width = 1080;
  setup.height = GetParam();
  LevelPlayer player(TimedLevel, setup);
  player.Get<BooksFacade>().TryActivateNextBook();  // its card makes the win screen the fullest
  Ads(player).ShowBanner();
  player.Wait(0.1);
  ExpectNothingCovered(player, "board");

  while (!player.Board().IsLevelComplete() && player.PlayMove()) player.Wait(2.5);
  player.WaitFor("WinScreen");
  player.Wait(4);
  ExpectNothingCovered(player, "win");

  player.Get<ChangeRootStateNotifier>().RequestMainMenu();
  player.Wait(2);
  DismissPopups(player);
  ExpectNothingCovered(player, "menu");

  Engine::Scene& scene = player.TheGame().Scene();
  // The new safe area covers the whole scene. The scene must still take the banner off it, so that
  // its lower end is the banner's upper edge.
  scene.SetSize({1200, 2000}, {{0, 0}, {1200, 2000}});
  EXPECT_EQ(scene.SafeArea().max.y, player.Find("TestBanner")->CanvasRect().min.y)
      << "after the window is resized";
}

TEST_P(BannerTest, ItCoversNothingOfShopLibraryAndGallery) {
  PlayerSetup setup = Online([](auto& config) { config.currencyData.enableDailyReward = false; });
  setup.width = 1080;
  setup.height = GetParam();
  MenuPlayer player(setup);
  player.User().UpdateLevelId(TimedLevel);
  // "tom_sawyer" has to be in this list, because the test opens that book from the library later.
  player.User().UserData().booksData = {"meditations", 3, {"treasure_island", "tom_sawyer", "eighty_days"}};
  player.Get<BooksService>().IncrementProgress();  // the menu shows the book from now on
  player.Get<BooksFacade>().SetStartPopupShown();
  auto& gallery = player.Get<GalleryServiceProxy>();
  // Twelve pictures fill the gallery, among them the "dc_03_25" that is tapped at the end.
  for (int month = 1; month <= 12; ++month) gallery->Unlock(GalleryHelper::GetRewardIdForMonth(month, 2025));
  gallery->MarkIntroductionAsShown(true);
  // The menu was built before these changes, so it has to be built anew to show them.
  player.ReloadMenu();
  DismissPopups(player);

  // The calls below form one walk: each button belongs to the screen that the steps before it have
  // opened, so their order can't be changed.
  const auto tapAndCheck = [&](const char* button, const char* screen) {
    player.Tap(button);
    player.Wait(1);
    ExpectNothingCovered(player, screen);
  };
  tapAndCheck("currencyButton", "shop");
  tapAndCheck("closeButton", "books-menu");
  tapAndCheck("centerBookButton", "library");
  tapAndCheck("tom_sawyer", "book");
  tapAndCheck("back", "library");
  // This leads back to the menu that was checked as "books-menu", so only its popups have to go
  // before the next tap.
  player.Tap("exit");
  player.Wait(1);
  DismissPopups(player);
  tapAndCheck("rewardsGalleryButton", "gallery");
  tapAndCheck("dc_03_25", "picture");
}

// With the width of 1080 these make a 16:9 screen and a longer one of 19.5:9.
INSTANTIATE_TEST_SUITE_P(Ads, BannerTest, testing::Values(1920, 2340));

}  // namespace
}  // namespace Tilvane
