/*
 * Runs an advertising stack against scripted SDKs, partners and a server, and checks what it told
 * them. A test first sets the script, settings or stored preferences, then calls Launch, moves
 * time on with Wait or WaitUntil, and compares the recorded calls, the gaps between them or the
 * requests sent. Loads use up a format's nextLoads before falling back to its standing result, so
 * failures can be queued ahead of a show. A changed network or revenue reaches an ad when it
 * loads, not one already waiting, which several tests rely on. Forget drops the calls recorded so
 * far, so that later checks see just what follows.
 */
#include <thread>

#include "Engine/Core/EnumName.h"
#include "Modules/Ads/Core/AdsSessionTracker.h"
#include "Modules/Ads/Core/NeftaUnitIdsProvider.h"
#include "Modules/Ads/Floors/DynamicFloorLogic.h"
#include "Support/AdStack.h"
#include "Support/ConsoleLines.h"

namespace Velmora {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;
using Load = AdScript::Load;
using Show = AdScript::Show;
using Partner = AdScript::Partner;

constexpr auto Interstitial = AdElementType::Interstitial, Rewarded = AdElementType::Rewarded;

// Keeps the other formats out of the recorded calls.
void OnlyVideos(AdStack& stack) {
  // Call it before Launch, which starts the first loads. A silent load gives no answer, so neither
  // format goes on to retries or shows.
  stack.script.formats.interstitial.load = stack.script.formats.banner.load = Load::Silent;
}

// --- Every strategy, on both routes, through everything that can happen ---

struct Strategy {
  // Used for interstitials and rewarded videos alike.
  FloorType floorType;
  bool usesLayer;
  bool isOptimized = false;
};

// Fails answers at once that there is no connection. Silent gives the same answer after five
// seconds, so code that waits for the server is held up first.
enum class Server { Answers, Fails, Silent };

// The parameter picks the floor logic and the route, through the optimization layer or direct. The
// outcomes played are the same for all strategies, so a strategy that gets stuck after some
// failure is found here.
class EveryStrategyTest : public testing::TestWithParam<Strategy> {
 protected:
  // Needs a launched stack. A failed ASSERT leaves this function but not the calling test, which
  // goes on with the next format.
  static void PlayOutcomes(AdStack& stack, AdElementType type) {
    // A count and a value in nextLoads make that many failures: {5, Load::NoFill} is five in a row
    // before an ad loads. Closing early still counts as a success for an interstitial, but earns
    // no reward for a video.
    const struct {
      std::deque<Load> nextLoads;
      Show show;
      bool result;
    } outcomes[] = {
        {{}, Show::Watched, true},
        {{5, Load::NoFill}, Show::Watched, true},
        {{2, Load::Error}, Show::Watched, true},
        {{}, Show::ClosedEarly, type == Interstitial},
        {{}, Show::DisplayFailure, false},
    };
    AdScript::Format& script = stack.script.formats[type];
    const auto isReady = [&] { return stack.IsReady(type); };
    // The first ad may have to wait for a silent partner's bid and a silent server, five seconds
    // for the server alone, hence 20 seconds.
    ASSERT_TRUE(stack.WaitUntil(isReady, 20));
    for (const auto& outcome : outcomes) {
      SCOPED_TRACE(Engine::Fill("{0}, outcome {1}", Engine::NameOf(type), &outcome - outcomes));
      // Set before the show, because the load that meets these failures is the one for the next
      // ad. The ad shown now is already loaded.
      script.nextLoads = outcome.nextLoads;
      script.show = outcome.show;
      EXPECT_EQ(stack.Show(type), outcome.result);
      EXPECT_FALSE(stack.Show(type)) << "the next ad has not loaded yet";
      // Leaves room for the longest back-off: five failures with doubling delays take 2 + 4 + 8 +
      // 16 + 32 = 62 seconds, and slow answers come on top.
      ASSERT_TRUE(stack.WaitUntil(isReady, 150));
      // An ad that is ready while failures are still queued would mean that the outcome was not
      // played in full.
      EXPECT_THAT(script.nextLoads, IsEmpty());
    }
  }
};

// Nine fresh stacks for a strategy, three partner states times three server states, so that
// nothing learned in one combination helps the next.
TEST_P(EveryStrategyTest, EachShowAnswersAndTheFormatIsReadyAgain) {
  const Strategy strategy = GetParam();
  for (const auto partner : {Partner::Answers, Partner::Fails, Partner::Silent}) {
    for (const auto server : {Server::Answers, Server::Fails, Server::Silent}) {
      SCOPED_TRACE("partner " + Engine::NameOf(partner) + ", server " + Engine::NameOf(server));
      AdStack stack;
      stack.settings.usesOptimizationLayer = strategy.usesLayer;
      stack.script.amazon = partner;
      if (server != Server::Answers)
        stack.server.client.otherwise = [](auto&) { return ScriptedHttpClient::NoConnection(); };
      if (server == Server::Silent) stack.server.client.answerTime = 5;  // the request's time limit
      stack.Launch({true, strategy.floorType, strategy.floorType, {}, strategy.isOptimized});
      for (const auto type : {Interstitial, Rewarded}) PlayOutcomes(stack, type);
      // The layer must be called when the strategy uses it and left entirely alone when it does
      // not.
      EXPECT_EQ(stack.Calls("layer").empty(), !strategy.usesLayer);
    }
  }
}

// DynamicV3 has no direct variant here, because on that route it loads no video and PlayOutcomes
// would wait in vain. TheSettingsDecideWhichUnitsLoad covers that case.
INSTANTIATE_TEST_SUITE_P(
    Ads, EveryStrategyTest,
    testing::Values(Strategy{FloorType::NoFloor, true}, Strategy{FloorType::NoFloor, true, true},
                    Strategy{FloorType::Levels, true}, Strategy{FloorType::Control, true},
                    Strategy{FloorType::Dynamic, true}, Strategy{FloorType::DynamicV3, true},
                    Strategy{FloorType::NoFloor, false}, Strategy{FloorType::Levels, false},
                    Strategy{FloorType::Control, false}, Strategy{FloorType::Dynamic, false}),
    [](const auto& info) {
      // GoogleTest needs unique names of letters and digits, so the two flags become suffixes: the
      // three NoFloor entries are NoFloor, NoFloorOptimized and NoFloorDirect.
      return Engine::NameOf(info.param.floorType) + (info.param.usesLayer ? "" : "Direct") +
             (info.param.isOptimized ? "Optimized" : "");
    });

// --- The start ---

TEST(AdsStartTest, TellsTheSdksEverythingInOrder) {
  AdStack stack;
  // The silent bidder holds the loads back, so the list below ends with the bid requests and
  // contains no load.
  stack.script.amazon = Partner::Silent;
  stack.Launch({true, FloorType::Control, FloorType::Dynamic, {}});
  // The whole list is compared, so an additional call or a changed order fails too. Consent comes
  // before any SDK is initialized, and the unit settings come before the bids.
  EXPECT_THAT(
      stack.Calls(),
      ElementsAre("consent true", "layer consent true", "amazon initialize", "mintegral initialize",
                  "pangle initialize", "layer logging false", "user 'af1'", "layer initialize test-nefta-ios",
                  "set disable_b2b_ad_unit_ids=test-ios-rewarded-dynamic",
                  "initialize test-ios-interstitial-control test-ios-rewarded-dynamic test-ios-banner",
                  "set INTER test-ios-interstitial-control disable_auto_retries=true",
                  "set REWARDED test-ios-rewarded-dynamic disable_auto_retries=true",
                  "layer initialize INTER false '' ''", "layer initialize REWARDED false '' ''",
                  "amazon video test-slot-interstitial 1080x2340",
                  "amazon video test-slot-rewarded 1080x2340", "amazon banner test-slot-banner 320x50"));
  // Nothing has loaded after 4.4 seconds and a video is ready by 4.8, so the load goes out without
  // a bid in between.
  stack.Wait(4.4);
  EXPECT_THAT(stack.Calls("load "), IsEmpty());
  stack.Wait(0.4);
  EXPECT_TRUE(stack.IsReady(Rewarded)) << "the wait for the bid ends after five seconds";
}

TEST(AdsStartTest, TheSettingsDecideWhichUnitsLoad) {
  // The same launch can end in different units: with optimization on, Control gives way to
  // track-a, but without the nefta settings it falls back to rewarded-control. An empty unit means
  // that a setup which cannot work loads nothing, rather than some default.
  const struct {
    const char* name;
    std::function<void(AdsSettings&)> change;
    FloorType floorType;
    bool isOptimized;
    std::string unit;  // empty when no video ever loads
  } cases[] = {
      {"optimization replaces floors", [](auto&) {}, FloorType::Control, true, "test-ios-rewarded-track-a"},
      {"no app id", [](auto& settings) { settings.nefta = {}; }, FloorType::Control, true,
       "test-ios-rewarded-control"},
      {"floors off", [](auto& settings) { settings.enableFloorLogic = false; }, FloorType::Dynamic, false,
       "test-ios-rewarded"},
      {"no keys", [](auto& settings) { settings.rewarded.floors = {}; }, FloorType::Levels, false,
       "test-ios-rewarded"},
      {"no dual track", [](auto& settings) { settings.rewarded.units.erase("DualTrackDynamic"); },
       FloorType::NoFloor, false, "test-ios-rewarded"},
      {"direct, never optimized", [](auto& settings) { settings.usesOptimizationLayer = false; },
       FloorType::Control, true, "test-ios-rewarded-control"},
      {"direct, no V3", [](auto& settings) { settings.usesOptimizationLayer = false; }, FloorType::DynamicV3,
       false, ""},
      {"no levels", [](auto& settings) { settings.rewarded.floors.platformFloorKeys[0].levelKeys = {}; },
       FloorType::Levels, false, ""},
      {"unknown type", [](auto&) {}, FloorType{9}, false, ""},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    AdStack stack;
    test.change(stack.settings);
    // Just the rewarded floor type varies. The interstitial stays on NoFloor and must be ready in
    // all cases, so a broken setup of one format may not stop the other.
    stack.Launch({true, FloorType::NoFloor, test.floorType, {}, test.isOptimized});
    // Compares the full list, so a second load or a load of another unit fails as well.
    EXPECT_EQ(stack.Calls("load REWARDED"),
              test.unit.empty() ? std::vector<std::string>() : std::vector{"load REWARDED " + test.unit});
    EXPECT_EQ(stack.Show(Rewarded), !test.unit.empty());
    EXPECT_TRUE(stack.IsReady(Interstitial));
  }
}

TEST(AdsStartTest, AnUnansweredConsentFormTellsTheSdksNothing) {
  AdStack stack;
  stack.consentForm = ConsentFormStatus::Required;
  stack.Launch();
  // The filter matches inside a call, so this covers both "consent" and "layer consent".
  EXPECT_THAT(stack.Calls("consent"), IsEmpty());
}

TEST(AdsStartTest, TheRemoteConfigurationChoosesOnlyAmongAllowedUnits) {
  AdsSettings settings;
  settings.interstitial.units["Default"].android = {{"a", "b", "c"}, "default"};
  NeftaUnitIdsProvider units(settings);
  AdsUnitIdsConfig remote;
  // Works on one provider throughout, so each call starts from the unit that the one before has
  // left.
  const auto apply = [&](std::vector<std::string> ids) {
    remote.defaultTypeConfig.androidPlatformConfig.interstitialUnitIds = std::move(ids);
    const bool isUpdated = units.TryApply(remote);
    return std::pair(isUpdated, units.GetUnitId(UnitGroup::Default, Interstitial));
  };
  // "x" is not among a, b and c, so nothing is taken over and the default stays.
  EXPECT_THAT(apply({"x"}), testing::Pair(false, "default"));
  // One unknown id does not spoil the list: "x" is passed over and "b" is chosen, although "c"
  // stands first.
  EXPECT_THAT(apply({"c", "x", "b"}), testing::Pair(true, "b"));
  // An empty list is no update and does not bring back the default; the earlier choice stays.
  EXPECT_THAT(apply({}), testing::Pair(false, "b"));
}

TEST(AdsStartTest, AtRestTheStackWaitsForNothing) {
  AdStack stack;
  stack.Launch();
  stack.Ads().ShowBanner();
  stack.Show(Rewarded);
  stack.Wait(2);
  auto& loop = stack.Get<Engine::Loop>();
  // The nearest timer on either clock is over an hour away, so a shown banner and loaded ads keep
  // no polling alive.
  EXPECT_GT(std::min(loop.GameTime().TimeToNext(), loop.RealTime().TimeToNext()), 3600);
  loop.WallTime().SkipTo(100);
  EXPECT_EQ(loop.IdleTime(), 1);
}

// --- Retries ---

TEST(AdsRetryTest, TheBackOffDoublesAndOnlyTheBannersNeverStartsAnew) {
  AdStack stack;
  // Seven failures give the gaps 2, 4, 8, 16, 32, 64 and 64: the delay doubles up to 64 seconds.
  // Together that is 190 seconds, which the wait of 195 covers.
  stack.script.formats.rewarded.nextLoads.assign(7, Load::NoFill);
  stack.script.formats.banner.nextLoads = {Load::NoFill};
  stack.Launch();
  stack.Wait(195);
  EXPECT_THAT(stack.Gaps("load REWARDED"), ElementsAre(2, 4, 8, 16, 32, 64, 64));
  // The bid is asked for once and not again with each retry.
  EXPECT_THAT(stack.Calls("amazon video test-slot-rewarded"), SizeIs(1));

  stack.Forget();
  stack.script.formats.rewarded.nextLoads = {Load::Error};
  stack.Show(Rewarded);
  // The banner has failed once already, at launch, and has loaded since. Its next delay is still 4
  // seconds, not 2, so it is missing after 3.9 seconds and back after 4.2. The rewarded video,
  // which also loaded in between, starts again at 2.
  stack.Get<IMediationSdk>().Banner().LoadFailed("test-ios-banner", {});  // a refresh
  stack.Wait(3.9);
  EXPECT_THAT(stack.Gaps("load REWARDED"), ElementsAre(2));
  EXPECT_FALSE(stack.Ads().BannerReady());
  stack.Wait(0.3);
  EXPECT_TRUE(stack.Ads().BannerReady());
}

TEST(AdsRetryTest, TheLadderStepsDownAndNeverWaitsItsLastDelay) {
  AdStack stack;
  OnlyVideos(stack);
  // The values work as milliseconds in spite of the name: 1000 and 3000 appear below as gaps of 1
  // and 3 seconds.
  stack.settings.rewarded.floors.retrySeconds = {1000, 3000, 9000};
  stack.script.formats.rewarded.nextLoads.assign(10, Load::NoFill);
  stack.Launch(FloorType::Levels);
  EXPECT_EQ(stack.Ads().RewardState(), AdsStates::LoadingFloorNo);
  stack.Wait(8);
  // Ten failures make eleven loads. A pass tries three units without a pause, then waits: 1 second
  // after the first pass, 3 after the second, and 2 rather than 9 after the third. The fourth pass
  // fails on its first unit and fills on the second, the "mid" one.
  EXPECT_THAT(stack.Gaps("load REWARDED"), ElementsAre(0, 0, 1, 0, 0, 3, 0, 0, 2, 0));
  // One report for each pass that failed as a whole, not one for each of the ten failed loads.
  EXPECT_THAT(stack.Calls("ad_rewarded_load_failed"), SizeIs(3));
  EXPECT_TRUE(stack.Show(Rewarded));
  EXPECT_THAT(stack.Calls("show REWARDED"), ElementsAre(HasSubstr("test-ios-rewarded-mid")));
}

TEST(AdsRetryTest, NoFillHasTwoForms) {
  const auto isNoFill = [](AdErrorCode code, const char* info) {
    return DynamicFloorLogic::IsNoFill({.code = code, .adLoadFailureInfo = info});
  };
  // Either the code says so by itself, or a general load failure carries the text, in any case of
  // letters. "code: 204" without "no fill" is not enough, and under another code such as NoNetwork
  // the text does not count.
  EXPECT_TRUE(isNoFill(AdErrorCode::NoFill, ""));
  EXPECT_TRUE(isNoFill(AdErrorCode::AdLoadFailed, "Code: 204, No Fill"));
  EXPECT_FALSE(isNoFill(AdErrorCode::AdLoadFailed, "code: 204"));
  EXPECT_FALSE(isNoFill(AdErrorCode::NoNetwork, "code: 204, no fill"));
}

// --- Dynamic floors ---

std::string Request(AdStack& stack, std::size_t index) { return stack.server.client.sent.at(index).content; }

TEST(DynamicFloorTest, AClosedAdBringsTheFloorForTheNextLoad) {
  AdStack stack;
  OnlyVideos(stack);
  stack.Launch({true, FloorType::NoFloor, FloorType::Dynamic,
                DynamicConfig{.rewarded = {.exponentialDelays = {5, 10}}}});
  EXPECT_THAT(stack.Calls("vP9Jf"), IsEmpty());
  stack.Forget();
  // Queued after Launch, so the ad on hand is unaffected and the failures meet the loads that
  // follow its closing.
  stack.script.formats.rewarded.nextLoads.assign(3, Load::NoFill);
  stack.Show(Rewarded);
  stack.Wait(27);
  EXPECT_EQ(stack.server.client.sent.at(0).path, "https://server/game/api/ads/floor");
  EXPECT_THAT(Request(stack, 0),
              HasSubstr(R"("revenue":"0.0125","adSource":"Placeholder","advertisementType":"rewarded",)"
                        R"("requestType":"initial","impressionNumber":1,"impressionTry":1,)"
                        R"("adUnitId":"test-ios-rewarded-dynamic"})"));
  // The fourth request is still about the same impression: its number stays 1 while the try has
  // risen to 4.
  EXPECT_THAT(Request(stack, 3), HasSubstr(R"("on_loading_success","impressionNumber":1,"impressionTry":4)"));
  // The last configured delay repeats once the list is used up: 5, 10, then 10 again, 25 seconds
  // in all within the wait of 27.
  EXPECT_THAT(stack.Gaps("set REWARDED test-ios-rewarded-dynamic vP9Jf=2.5"), ElementsAre(5, 10, 10));
  EXPECT_THAT(stack.Calls("load_failed"), IsEmpty());
  EXPECT_EQ(stack.preferences.Get<int>("Applovin_Dynamic_Rewarded_ImpressionNumber"), 1);

  // The ad already loaded keeps its old network, so the first show below still asks for a floor,
  // the fifth request. The second show is the first from META and adds none.
  stack.script.formats.rewarded.network = "META";
  stack.Show(Rewarded);
  EXPECT_THAT(stack.Calls("rewarded_needed").back(), HasSubstr("request_id='r1' ad_floor='2.5'"));
  stack.Wait(1);
  stack.Show(Rewarded);
  stack.Wait(1);
  EXPECT_THAT(stack.server.client.sent, SizeIs(5)) << "an excluded network asks for no floor";
}

// No connection, a reply without the usual wrapping and an empty record must all lead to the same
// floor.
TEST(DynamicFloorTest, WithoutAnAnswerTheFirstFloorComesFromTheRevenueAndStays) {
  for (const auto& reply :
       {ScriptedHttpClient::NoConnection(), ScriptedHttpClient::Text("{}"), ScriptedHttpClient::Data("{}")}) {
    AdStack stack;
    stack.server.client.otherwise = [&](auto&) { return reply; };
    stack.Launch(FloorType::Dynamic);
    // The ad on hand was loaded at the default revenue of 0.0125, which gives the floor 0.0125 x
    // 100 = 1.25. The next ad brings 0.5, yet the floor remains 1.25.
    stack.script.formats.interstitial.revenue = 0.5;
    for (int i = 0; i < 2; ++i) {
      EXPECT_TRUE(stack.Show(Interstitial));
      stack.Wait(4);
    }
    EXPECT_THAT(stack.Calls("vP9Jf"), ElementsAre(testing::EndsWith("=1.25"), testing::EndsWith("=1.25")));
  }
}

TEST(DynamicFloorTest, TheFirstLoadStepLastsUntilASupportedNetworkFills) {
  AdStack stack;
  stack.AnswerFloor(R"({"adFloor":"2.5","useFallback":true})");
  // Two failures, then ads from Facebook at a revenue of 0.02.
  stack.script.formats.rewarded = {{Load::NoFill, Load::NoFill}, Load::Fill, Show::Watched, "Facebook", 0.02};
  stack.Launch({true, FloorType::NoFloor, FloorType::DynamicV3, {}});
  stack.Wait(3);
  // Three loads a second apart, all of the fallback unit, and one request to the server: the
  // retries reuse its answer.
  EXPECT_THAT(stack.Gaps("load REWARDED test-ios-rewarded-v3-fallback"), ElementsAre(1, 1));
  EXPECT_THAT(stack.server.client.sent, SizeIs(1));
  EXPECT_THAT(
      Request(stack, 0),
      HasSubstr(
          R"("revenue":"0","adSource":"fli","advertisementType":"rewarded","requestType":"initial",)"
          R"("impressionNumber":0,"impressionTry":1,"adUnitId":"test-ios-rewarded-v3","sessionCounter":1})"));
  EXPECT_FALSE(stack.preferences.Has("Applovin_Dynamic_Rewarded_Fli_Was_Shown"));

  // The waiting ad is still Facebook's, which does not end the first step. The first show brings
  // in an ad from the new network and the second shows it, so it takes two.
  stack.script.formats.rewarded.network = "Other";
  for (int i = 0; i < 2; ++i) {
    stack.Show(Rewarded);
    stack.Wait(1);
  }
  EXPECT_EQ(stack.preferences.Get<int>("Applovin_Dynamic_Rewarded_Fli_Was_Shown"), 1);
  EXPECT_EQ(stack.preferences.Get<std::string>("Applovin_Dynamic_Rewarded_AdRevenue"), "0.02");
  // The server named 2.5 from the start, but the fallback loads carried no floor. It is set once,
  // on the main unit, when the step is over.
  EXPECT_THAT(stack.Calls("vP9Jf"), ElementsAre("set REWARDED test-ios-rewarded-v3 vP9Jf=2.5"));
}

TEST(DynamicFloorTest, ADeviceWithDynamicImpressionsSkipsTheFirstLoadStep) {
  AdStack stack;
  // Stored before Launch, as if by earlier runs. The number 3 comes back in the first request, and
  // the revenue of 0.02 gives the floor 2 when the server cannot be reached.
  stack.preferences.Set("Applovin_Dynamic_ImpressionNumber", 3);
  stack.preferences.Set("Applovin_Dynamic_Interstitial_AdRevenue", "0.02");
  stack.server.client.otherwise = [](auto&) { return ScriptedHttpClient::NoConnection(); };
  stack.Launch({true, FloorType::DynamicV3, FloorType::NoFloor, {}});
  stack.Wait(4);
  EXPECT_THAT(stack.server.client.sent, SizeIs(2));
  EXPECT_THAT(Request(stack, 0), testing::AllOf(HasSubstr(R"("adSource":"DynamicV2_V3")"),
                                                HasSubstr(R"("impressionNumber":3)")));
  EXPECT_THAT(stack.Calls("vP9Jf"), ElementsAre("set INTER test-ios-interstitial-v3 vP9Jf=2"));
}

// --- Shows and their reports ---

TEST(AdsReportTest, OneWatchedVideoLeavesExactlyTheseReports) {
  AdStack stack(RuntimePlatform::Android);
  // Numbering goes on from the stored value: the report that an ad is needed carries ad_display_id
  // 4, and the show itself 5.
  stack.preferences.Set("AdsUniqueEventId", 4);
  stack.Launch();
  EXPECT_THAT(stack.Calls("ad_first_ecpm"),
              testing::AllOf(SizeIs(3), Contains("event 8 ad_first_ecpm ad_format='REWARDED' value=0.0125")));
  // Drops the calls of the launch, so that the exact list below holds just one show. In it the
  // next load starts before the revenue is reported.
  stack.Forget();
  EXPECT_TRUE(stack.Show(Rewarded));
  stack.Wait(3);
  EXPECT_THAT(
      stack.Calls(),
      ElementsAre(
          "event 9 rewarded_needed placement='hint' ad_format='REWARDED' ad_platform='AppLovin' "
          "ad_source='Placeholder' "
          "ad_unit_name='test-android-rewarded' currency='USD' value=0.0125 af_revenue=0.0125 "
          "ad_display_id=4 "
          "creative_identifier='placeholder' latency=50",
          R"(show REWARDED test-android-rewarded hint {"level_type":"standard","level_order":7,"level_id":"id7",)"
          R"("placement":"hint","ad_display_id":5,"ad_placement_type":"reward","creative_identifier":"placeholder","latency":50})",
          "load REWARDED test-android-rewarded",
          "event 1 ad_revenue_paid ad_platform='AppLovin' ad_unit_name='test-android-rewarded' "
          "ad_format='REWARDED' "
          "ad_source='Placeholder' value=0.0125 currency='USD' af_revenue=0.0125",
          "event 1 ad_impression ad_platform='AppLovin' ad_source='Placeholder' "
          "ad_unit_name='test-android-rewarded' "
          "ad_format='REWARDED' value=0.0125 currency='USD'",
          "event 4 AdImpression fb_currency='USD' value=0.0125",
          "mintegral AppsFlyer 'af1' test-android-rewarded",
          R"(pangle {"revenue":"0.0125","country_code":"ZZ","network_name":"Placeholder","ad_unit_id":"test-android-rewarded",)"
          R"("ad_format":"REWARDED","placement":"hint","network_placement":"","device_ad_mediation_platform":"applovin_max_sdk"})",
          "appsflyer Placeholder ApplovinMax USD 0.0125 country=ZZ ad_unit=test-android-rewarded "
          "ad_type=REWARDED placement=hint"));
}

TEST(AdsReportTest, FailuresAreNumberedOnFromTheLastRun) {
  AdStack stack;
  // Both formats share this count: the failed load takes 7, the failed display 8, and 9 is stored
  // for the next run.
  stack.preferences.Set("AdsFailedEventId", 7);
  stack.script.formats.rewarded.nextLoads = {Load::NoFill};
  stack.script.formats.interstitial.show = Show::DisplayFailure;
  stack.Launch();
  stack.Show(Interstitial);
  EXPECT_THAT(
      stack.Calls("_failed"),
      ElementsAre(
          StartsWith("event 8 ad_rewarded_load_failed ad_unit_name='test-ios-rewarded' ad_display_id=7 "
                     "error_code='NoFill'"),
          testing::AllOf(
              StartsWith("event 8 ad_interstitial_display_failed placement='hint' ad_source='AppLovin' "
                         "ad_unit_name='test-ios-interstitial' ad_display_id=8 error_code='AdDisplayFailed'"),
              HasSubstr(" revenue=0 "))));
  EXPECT_EQ(stack.preferences.Get<int>("AdsFailedEventId"), 9);
  // An error code without a name is written as its number.
  EXPECT_EQ(ToString(AdErrorCode{-7}), "-7");
}

TEST(AdsReportTest, EqualRevenuesWithinASecondCountOnceFromAnyThread) {
  AdStack stack;
  stack.Launch();
  const auto pay = [&](double revenue) {
    // The temporary thread is joined at the end of the statement, so payments come from another
    // thread but strictly one after another.
    std::jthread([&] {
      stack.Get<BaseMarketingEventsSystem>().AddNewPaidInfo(
          {.adImpressionFacebook = {{"value", revenue}}, .revenue = revenue});
    });
  };
  // The second 0.0012 is dropped as a repeat, while 0.0013 counts. After a second has passed,
  // 0.0012 counts again, which makes three reports.
  for (const double revenue : {0.0012, 0.0012, 0.0013}) pay(revenue);
  stack.Wait(1);
  pay(0.0012);
  stack.Wait(1);
  EXPECT_THAT(stack.Calls("AdImpression"),
              ElementsAre(HasSubstr("0.0012"), HasSubstr("0.0013"), HasSubstr("0.0012")));
  EXPECT_THAT(stack.Calls("pangle {"), IsEmpty()) << "these reports describe no ad";
}

TEST(AdsReportTest, AFailingPartnerIsLoggedAndSilencesNobodyElse) {
  // Created before the stack, so that failures during the launch are caught too.
  ConsoleLines console;
  AdStack stack;
  stack.script.amazon = stack.script.mintegral = Partner::Throws;
  stack.appsFlyerThrows = true;
  stack.Launch();
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(stack.Show(Rewarded));
    stack.Wait(2);
  }
  // One call for the initialization and one for each of the two shows, although the other partners
  // throw.
  EXPECT_THAT(stack.Calls("pangle"), SizeIs(3));
  EXPECT_THAT(stack.Calls("ad_revenue_paid"), SizeIs(2));
  EXPECT_THAT(console.Take(),
              testing::AllOf(HasSubstr("A revenue tracker has failed"), HasSubstr("AppsFlyer has failed")));
}

TEST(AdsShowTest, AnInterstitialMayTakeAVideosPlaceAndPaysItsReward) {
  // The cases show what the rules do. The active kind puts an interstitial in place of a video
  // that has not loaded. The profitable kind needs both ads loaded and a strictly higher
  // interstitial revenue: at 0.0125 each the video is shown, and without a video nothing is.
  // Networks in the list are passed over whatever the case of their letters.
  const AdsElementsCompareConfig active{true, false, true, {}, true},
      profitable{false, true, true, {"Shy"}, true};
  const struct {
    AdsElementsCompareConfig rules;
    Load video;
    double interRevenue;
    std::string interNetwork;
    std::vector<std::string> events;
  } cases[] = {
      {active, Load::Silent, 0, "A", {"inter_instead_rewarded", "inter_needed"}},
      {{true, false, false, {}, true}, Load::Silent, 0, "A", {"inter_needed"}},
      {active, Load::Fill, 1, "A", {"rewarded_needed"}},
      {profitable, Load::Silent, 1, "A", {}},
      {profitable,
       Load::Fill,
       1,
       "A",
       {"inter_win_rewarded inter_revenue=1 rewarded_revenue=0.0125 inter_network='A'", "inter_needed"}},
      {profitable, Load::Fill, 0.0125, "A", {"rewarded_needed"}},
      {profitable, Load::Fill, 1, "facebook", {"rewarded_needed"}},
      {profitable, Load::Fill, 1, "SHY", {"rewarded_needed"}},
      {{false, true, false, {}, false}, Load::Fill, 1, "Meta", {"inter_needed"}},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(&test - cases);
    AdStack stack;
    stack.script.formats.rewarded.load = test.video;
    stack.script.formats.interstitial = {{}, Load::Fill, Show::Watched, test.interNetwork, test.interRevenue};
    stack.Launch();
    stack.Ads().SetAdvertisingSelectionConfig(test.rules);
    // A case without events is one where nothing could be shown.
    EXPECT_EQ(stack.Show(Rewarded), !test.events.empty());
    std::vector<testing::Matcher<std::string>> expected;
    for (const std::string& event : test.events) expected.push_back(StartsWith("event 9 " + event));
    EXPECT_THAT(stack.Calls("event 9"), testing::ElementsAreArray(expected));
    // An interstitial shown instead still carries the reward placement. With no show at all this
    // holds trivially, and the check of the result above covers that case.
    EXPECT_THAT(stack.Calls("show "), testing::Each(HasSubstr(R"("ad_placement_type":"reward")")));
  }
}

TEST(AdsShowTest, TheBannerFollowsTheLastWishWheneverItLoads) {
  AdStack stack;
  // The first load fails, so the wish to show the banner comes before there is one.
  stack.script.formats.banner.nextLoads = {Load::NoFill};
  stack.Launch();
  for (int i = 0; i < 2; ++i) stack.Ads().ShowBanner();
  // Asking twice reaches the SDK once.
  EXPECT_THAT(stack.Calls("show BANNER"), SizeIs(1));
  EXPECT_FALSE(stack.isBannerVisible);
  stack.Wait(2);
  EXPECT_TRUE(stack.isBannerVisible);
  EXPECT_THAT(stack.Calls(), Contains("set BANNER test-ios-banner adaptive_banner=true"));

  stack.Ads().HideBanner();
  stack.Get<IMediationSdk>().Banner().Loaded("test-ios-banner", {});  // a refresh
  // A refresh that loads after the banner was hidden must not bring it back.
  EXPECT_FALSE(stack.isBannerVisible);
  stack.Ads().ShowBanner();
  EXPECT_TRUE(stack.isBannerVisible);
}

TEST(AdsShowTest, APauseForAnAdClosesNoSessionAndAnAbandonedShowClearsItsMark) {
  AdStack stack;
  stack.script.formats.interstitial.show = Show::OnScreen;
  stack.Launch();
  int ends = 0;
  // The subscription has to be kept in a variable, or the counting could end with this statement.
  const auto counting = stack.Get<AdsSessionTracker>().SessionEnd.Subscribe([&] { ++ends; });
  const auto leaveAndReturn = [&] {
    auto& events = stack.Get<ApplicationEventsInvoker>();
    Engine::TaskScope work;
    work.Start(events.InvokeFocus(false));
    work.Start(events.InvokePause(true));
    work.Start(events.InvokePause(false));
  };
  {
    // The show never finishes by itself. Leaving the block destroys it, which is the abandonment
    // under test.
    const Started show(stack.Ads().ShowInterstitialAsync({}));
    leaveAndReturn();
    EXPECT_EQ(ends, 0);
  }
  stack.Wait(2.2);
  leaveAndReturn();
  // The same steps now end a session, and just once although both the lost focus and the pause are
  // sent. A mark left by the abandoned show would have kept the count at 0.
  EXPECT_EQ(ends, 1);
  // The 2.2 seconds are reported as 2.
  EXPECT_EQ(stack.Get<AdsSessionTracker>().GetSessionInfo().sessionDuration, 2);
}

}  // namespace
}  // namespace Velmora
