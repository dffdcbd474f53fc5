/*
 * Checks that in-house analytics events reach the server in spite of offline runs, server errors
 * and kills, and that clearing removes them for good. Record sends numbered probes through the
 * analytics service, and Received reads events back out of the calls the backend has logged.
 * IgnoreEarlierCalls moves the point where that reading starts. The tests without the fixture
 * cover what the SDK objects log, a start with failing SDKs, and the hand that a key shows over
 * the scene.
 */
#include <gmock/gmock.h>
#include <thread>

#include "Engine/Scene/RawInput.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/Analytics/InHouseAnalyticsInitializer.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsRequest.h"
#include "Platform/AnalyticsStandIns.h"
#include "Platform/CrashReporter.h"
#include "Support/ConsoleLines.h"
#include "Support/Player.h"

namespace Tilvane {
namespace {

using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using Velmora::AnalyticsRoute;
using Velmora::AnalyticsType;

// Events wait ten seconds for others to share their upload.
constexpr double UploadTime = 11;

class EventDeliveryTest : public testing::Test {
 protected:
  // Numbers begin at 0 in every call, so a second call in the same test repeats them. A test that
  // tells probes apart by their value must call this once.
  void Record(int count) {
    for (int i = 0; i < count; ++i) {
      player.Get<Velmora::IAnalyticsService>().SendEvent("probe", {{"n", i}}, AnalyticsType::InHouse);
    }
  }
  // An event uploaded twice is listed twice, which lets the tests count repeats. A call that does
  // not parse fails the test but does not stop the reading.
  std::vector<Velmora::InHouseAnalyticsRequestData> Received(std::string_view name) const {
    std::vector<Velmora::InHouseAnalyticsRequestData> events;
    for (const auto& call : backend.Calls(AnalyticsRoute) | std::views::drop(ignoredCalls)) {
      Velmora::InHouseAnalyticsRequest request;
      EXPECT_TRUE(Velmora::FromJson(call.data, request));
      for (const auto& event : request.events) {
        if (event.eventName == name) events.push_back(event);
      }
    }
    return events;
  }
  // The backend keeps its whole log, and only Received skips the earlier part. Direct uses of
  // backend.Calls still see everything.
  void IgnoreEarlierCalls() { ignoredCalls = std::ssize(backend.Calls(AnalyticsRoute)); }

  std::ptrdiff_t ignoredCalls = 0;
  // Declared before the player, which is given its address: members are destroyed in reverse
  // order, so the backend outlives the game.
  LocalBackend backend;
  Player player{{.backend = &backend}};
};

TEST_F(EventDeliveryTest, WhatAnOfflineRunRecordedGoesUpInTheNextWithTheSameInstallationId) {
  // The fixture's player starts offline. This second lets its first run record the events that
  // must then wait on the device.
  player.Wait(1);
  player.SetOnline(true);
  player.Launch();
  player.Wait(UploadTime);
  const auto opens = Received("app_open");
  ASSERT_THAT(opens, SizeIs(2));
  // The stored event keeps the session it was recorded in, and it arrives ahead of the new one.
  EXPECT_THAT(opens[0].eventValue, HasSubstr(R"("session_id":"1")"));
  EXPECT_THAT(opens[1].eventValue, HasSubstr(R"("session_id":"2")"));
  EXPECT_EQ(opens[0].userId, "1");
  EXPECT_THAT(Received("app_login"), SizeIs(2));
  EXPECT_LE(backend.Calls(AnalyticsRoute).size(), 2);  // what was stored, and all of this launch

  const std::string id = player.Get<Velmora::AppsFlyerSdk>().AppsFlyerId();
  // A UUID written as text has 36 characters. The same id must appear in the offline run's event,
  // in the login call and after one more launch, so it has to be stored and not made anew.
  EXPECT_THAT(id, SizeIs(36));
  EXPECT_EQ(opens[0].appsflyerId, id);
  EXPECT_THAT(backend.Calls("api/secure/login/device").at(0).data, HasSubstr(id));
  player.Launch();
  EXPECT_EQ(player.Get<Velmora::AppsFlyerSdk>().AppsFlyerId(), id);
}

TEST_F(EventDeliveryTest, AfterAServerErrorAndAKillAtAnyFrameEveryEventArrivesWithOneUuid) {
  backend.Misbehave(LocalBackend::Fault::ServerError, AnalyticsRoute);
  player.SetOnline(true);
  player.Launch();
  Record(70);
  // Long enough for an upload to be tried and refused, which the events have to survive.
  player.Wait(UploadTime);
  backend.Misbehave(LocalBackend::Fault::None);
  IgnoreEarlierCalls();

  const auto uuidsByValue = [&] {
    std::map<std::string, std::string> uuids;
    for (const auto& event : Received("probe")) {
      // emplace keeps an entry that is already there, so a repeated value is compared with the
      // first uuid seen for it. A probe may arrive more than once, but only under one uuid, by
      // which its copies can be recognised.
      EXPECT_EQ(uuids.emplace(event.eventValue, event.eventUuid).first->second, event.eventUuid);
    }
    return uuids;
  };
  std::vector<std::size_t> sentAgain;
  std::size_t received = 0;
  player.KillAtEveryFrame(
      [&] {
        player.Wait(2 * UploadTime);
        received = Received("probe").size();
      },
      [&] {
        player.Wait(UploadTime);
        // exchange stores the new total and returns the old one, so the difference is what has
        // arrived since the last count: 70 before and 140 now means that 70 came again.
        const std::size_t before = std::exchange(received, Received("probe").size());
        sentAgain.push_back(received - before);
      });
  EXPECT_THAT(uuidsByValue(), SizeIs(70));
  // At the first kill all 70 still have to be sent again. At the last, the upload is finished and
  // nothing may be repeated.
  EXPECT_EQ(sentAgain.front(), 70u);
  EXPECT_EQ(sentAgain.back(), 0u);
}

TEST_F(EventDeliveryTest, AfterClearingAndARestartNothingIsOnTheDeviceOrOnItsWay) {
  backend.Misbehave(LocalBackend::Fault::Silent, AnalyticsRoute);
  // Recorded offline, so these twelve are stored and wait for the next launch.
  Record(12);
  player.SetOnline(true);
  player.Launch();
  Record(70);
  // The request reaches the backend in real time.
  for (int i = 0; i < 10'000 && backend.Calls(AnalyticsRoute).empty(); ++i) {
    // Thirty steps of 11/30 seconds carry game time past the upload delay. From then on it almost
    // stands still, a millionth of a second per step, while the sleep gives the backend real time
    // to log the request without the game giving it up.
    player.Wait(i < 30 ? UploadTime / 30 : 1e-6);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  // Shows that the stored probes are on their way, with no answer yet, when Clear is called.
  // Otherwise their absence at the end would prove nothing.
  ASSERT_THAT(Received("probe"), SizeIs(testing::Ge(12)));
  IgnoreEarlierCalls();

  player.Get<Velmora::IInHouseAnalyticsCleaner>().Clear();
  backend.Misbehave(LocalBackend::Fault::None);
  // Recorded between the clearing and the restart: these may be neither stored nor sent later.
  Record(12);
  player.Wait(10);
  player.Quit();
  EXPECT_FALSE(std::filesystem::exists(player.DataFolder() / "event_stream"));
  player.Launch();
  player.Wait(UploadTime);
  EXPECT_THAT(Received("probe"), IsEmpty());
  // The new launch's own event does arrive, so delivery works again, and the missing probes are
  // not due to a dead connection.
  EXPECT_THAT(Received("app_open"), SizeIs(1));
}

TEST(AnalyticsSdksTest, TheStandInsLogOnlyForDevelopersAndFacebookGetsNoEvents) {
  for (const bool isDeveloper : {false, true}) {
    // Made before the player, to catch what is logged during the start.
    ConsoleLines console;
    Player player({.isDeveloper = isDeveloper});
    player.Get<Velmora::IAnalyticsService>().SendEvent("probe", {{"a", "1,5"}, {"b", {}}},
                                                       AnalyticsType::AllPossible);
    const std::string log = console.Take();
    // The same values come out differently: Firebase logs the text 1,5 unchanged and NULL for the
    // empty value, AppsFlyer logs 1.5 and nothing at all.
    for (const char* line : {"[Facebook] Activated", "[AppsFlyer] Started", "[Firebase] probe a=1,5 b=NULL\n",
                             "[AppsFlyer] probe a=1.5 b=\n"}) {
      EXPECT_EQ(log.contains(line), isDeveloper) << line;
    }
    // Even AllPossible must not bring an event to Facebook, and app_open is kept from Firebase.
    EXPECT_FALSE(log.contains("[Facebook] probe") || log.contains("[Firebase] app_open"));
  }
}

TEST(AnalyticsSdksTest, TheGameStartsWithoutCrashReportsWhenTheSdksFail) {
  static constexpr Velmora::BuildKind Build;
  struct Firebase : Velmora::FirebaseStandIn {
    using FirebaseStandIn::FirebaseStandIn;
    Engine::Task<DependencyStatus> CheckAndFixDependencies() override {
      co_return DependencyStatus::UnavailableDisabled;
    }
  } firebase(Build);
  struct Facebook : Velmora::FacebookStandIn {
    using FacebookStandIn::FacebookStandIn;
    bool IsInitialized() const override { return false; }
    // Must not be reached while IsInitialized returns false, so a call fails the test.
    void ActivateApp() override { ADD_FAILURE(); }
  } facebook(Build);
  struct Reporter : Velmora::CrashReporter {
    // Fails for true and false alike: when Firebase is unavailable, collection may not be touched
    // at all, not even to switch it off.
    void SetCollectionEnabled(bool) override { ADD_FAILURE(); }
  } reporter;
  Player player({.install = [&](Engine::ContainerBuilder& builder) {
    builder.Replace<Velmora::FirebaseSdk>(firebase);
    builder.Replace<Velmora::FacebookSdk>(facebook);
    builder.Replace<Velmora::CrashReporter>(reporter);
  }});
  player.WaitFor("Game_6x4", 1);
}

TEST(MarketingHandTest, AKeyShowsTheHandWhichThenFollowsTheFinger) {
  Player player({.isDeveloper = true});
  player.Wait(1);
  player.Press({100, 100});
  EXPECT_FALSE(player.Find("marketingHand"));
  // The finger is up before the key is pressed, so the hand appears unpressed and the next Press
  // is a fresh one.
  player.Lift();

  Engine::RawInput::Get().KeyPressed("F9");
  const Engine::SceneObject* hand = player.Find("marketingHand");
  ASSERT_TRUE(hand);
  // The hand's parent comes last among the root's children, so no other branch of the scene
  // follows it.
  EXPECT_EQ(player.TheGame().Scene().Root().Children().back().get(), hand->Parent());
  player.Press({300, 900});
  player.MoveTo({400, 1000});
  player.Wait(0.2);
  EXPECT_LT(hand->Place().scale.x, 1);
  player.Lift();
  // With the finger up, a move must not drag the hand along: it stays at 400, 1000, where it was
  // let go, while its scale returns to 1.
  player.MoveTo({0, 0});
  player.Wait(0.2);
  EXPECT_EQ(hand->Place().scale.x, 1);
  EXPECT_LT((hand->CanvasPosition() - Engine::Vec2{400, 1000}).Length(), 0.1f);

  // The same key takes the hand away again. The pointer from above is not used past this point, as
  // its object may be gone.
  Engine::RawInput::Get().KeyPressed("F9");
  EXPECT_FALSE(player.Find("marketingHand"));
}

}  // namespace
}  // namespace Tilvane
