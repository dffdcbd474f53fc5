/*
 * Starts whole games against a LocalBackend and checks what they take from it: configuration
 * values, the time, and the answer to a deletion request. The configuration tests share a fixture
 * whose first launch receives boosterCount 7, so a later 7 means the old value was kept and an 8
 * or 9 that a newly served one arrived. They change the served value, the connection or the
 * backend's behaviour, launch again, and read the value through Application(). The last two tests
 * run without a backend, one of them with a scripted consent platform.
 */
#include <gmock/gmock.h>

#include "Engine/Core/EnumName.h"
#include "Engine/Core/Files.h"
#include "Engine/Core/Gzip.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/AdsIdentifier/AdsIdentifierProvider.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Modules/Consent/Consent.h"
#include "Modules/Consent/ConsentCleanerService.h"
#include "Platform/CrashReporter.h"
#include "Support/Player.h"
#include "Support/ScriptedConsent.h"
#include "Support/Started.h"

// Configuration, time, consent and the deletion request in whole runs.
namespace Tilvane {
namespace {

namespace fs = std::filesystem;
using namespace std::chrono_literals;
using Fault = LocalBackend::Fault;

constexpr const char* ConfigRoute = "api/configuration";

void WaitForScreen(Player& player) {
  player.WaitUntil([&] { return !player.Buttons().empty(); }, 30);
}

// A game that has started once with the backend's value 7.
class ServerServicesTest : public testing::Test {
 protected:
  ServerServicesTest() { WaitForScreen(player); }

  LocalBackend& Serve(int boosters) {
    backend.SetConfigs(R"({"application":{"boosterCount":)" + std::to_string(boosters) + "}}");
    return backend;
  }
  // Asks the provider anew on each call, so that a value read after an update or a launch is the
  // current one; don't keep the result across Launch().
  const auto& Application() { return player.Get<IConfigsProvider>().GetConfig().data.configs.application; }
  void Launch() {
    player.Launch();
    WaitForScreen(player);
  }

  LocalBackend backend;
  // Relies on backend being declared first. Serve(7) sets the value and hands back the backend
  // within the initializer, so the very first launch already meets it.
  Player player{{.isOnline = true, .backend = &Serve(7)}};
};

TEST_F(ServerServicesTest, AChangedValueShowsSoonOrAtTheNextStartAndStaysOffline) {
  EXPECT_EQ(Application().boosterCount, 7);
  Serve(8);
  // No launch in between: the running game has to pick up the 8 by itself, while the 9 below may
  // wait for the next start.
  player.WaitUntil([&] { return Application().boosterCount == 8; });
  EXPECT_THAT(backend.Calls(ConfigRoute).back().data, testing::HasSubstr(R"("UserMoney":200)"));

  Serve(9);
  Launch();
  EXPECT_EQ(Application().boosterCount, 9);
  player.SetOnline(false);
  Launch();
  EXPECT_EQ(Application().boosterCount, 9);
}

TEST_F(ServerServicesTest, AnUpdatedGameShowsItsNewDefaults) {
  player.SetOnline(false);
  player.Setup().configure = [](Config::RemoteConfigs& config) { config.application.boostersPerAds = 42; };
  Launch();
  EXPECT_EQ(Application().boostersPerAds, 42);
  // The server sent boosterCount but not boostersPerAds. The cached 7 must survive while the new
  // default 42 shows, so cached values go on top of the defaults one by one instead of replacing
  // them as a whole.
  EXPECT_EQ(Application().boosterCount, 7);
}

TEST_F(ServerServicesTest, AKillDuringAnUpdateLeavesTheOldOrTheNewValue) {
  std::set<int> values;
  player.KillAtEveryFrame(
      [&] {
        Serve(8);
        player.WaitUntil([&] { return Application().boosterCount == 8; });
        player.SetOnline(false);
      },
      [&] { values.insert(Application().boosterCount); });
  // The set is sorted and must match exactly: no third value, such as a default, may turn up, and
  // both 7 and 8 must have been seen at least once.
  EXPECT_THAT(values, testing::ElementsAre(7, 8));
}

TEST_F(ServerServicesTest, AServerThatFailsAfterTheLoginLeavesTheCachedValues) {
  const auto timeSinceLaunch = [&] { return player.TheGame().Loop().RealTime().Now(); };
  Launch();
  // Taken from a relaunch, like the launches it is compared with, and while the backend still
  // behaves.
  const double usualTime = timeSinceLaunch();
  Serve(8);
  for (const Fault fault : {Fault::ServerError, Fault::WebPage, Fault::HalfJson, Fault::Silent}) {
    SCOPED_TRACE(Engine::NameOf(fault));
    // The fault is limited to the configuration route, so the login still works. The served 8
    // would show up if a broken answer were accepted.
    backend.Misbehave(fault, ConfigRoute);
    Launch();
    EXPECT_EQ(Application().boosterCount, 7);
    // Only silence costs time, since the other faults bring an answer at once: with a usual start
    // of 2 seconds, Silent may take until 7.05 and the rest until 2.05.
    EXPECT_LE(timeSinceLaunch(), usualTime + (fault == Fault::Silent ? 5.05 : 0.05));
  }
}

TEST_F(ServerServicesTest, TheCacheHoldsNoSecretEvenWhenUnpacked) {
  const auto cached =
      Engine::Gunzip(Engine::ReadFile(player.DataFolder() / "remote_config_data.config").value());
  // Text can't be found in packed bytes, so the search below means something only once unpacking
  // has worked.
  ASSERT_TRUE(cached);
  for (const std::string& secret : backend.Secrets()) EXPECT_FALSE(cached->contains(secret));
}

TEST_F(ServerServicesTest, TheDeletionRequestReachesTheServer) {
  // The request has to get through although the access token has run out beforehand.
  backend.ExpireAccessToken();
  const Started status(player.Get<Velmora::ConsentCleanerService>().CleanGdprData());
  ASSERT_TRUE(player.WaitUntil([&] { return status.IsDone(); }));
  EXPECT_EQ(*status, Velmora::GdprStatus::Pending);
}

TEST(ServerTimeInGameTest, TheDayChangesAtTheServersMidnightAlsoAfterARestartWithoutIt) {
  LocalBackend backend;
  Player player({.date = "2026-03-14 23:59", .isOnline = true, .backend = &backend, .clockError = 96h});
  const auto today = [] { return ToText(Velmora::DateTimeWrapper::Today(), "yyyy-MM-dd"); };
  // The clock error of 96 hours is four days, which takes the 14th back to the 10th. The time of
  // day stays 23:59, so one skipped minute reaches the 11th.
  EXPECT_EQ(today(), "2026-03-10");

  // With the backend refusing, the correction has to come from what the game kept from its first
  // run.
  backend.Misbehave(Fault::Refusing);
  player.Launch();
  EXPECT_EQ(today(), "2026-03-10");
  player.SkipTime(1min);
  EXPECT_EQ(today(), "2026-03-11");
}

TEST(StartWithoutServerTest, CachesNothingAndNeedsNoConsent) {
  Player player({.isOnline = true});
  WaitForScreen(player);
  EXPECT_FALSE(fs::exists(player.DataFolder() / "remote_config_data.config"));
  auto& consent = player.Get<Velmora::IConsentService>();
  EXPECT_EQ(consent.ConsentStatus(), Velmora::ConsentStatus::Success);
  EXPECT_EQ(consent.ConsentFormStatus(), Velmora::ConsentFormStatus::NotRequired);
  EXPECT_FALSE(player.Get<Velmora::IAdsIdentifierProvider>().IsEnabled());
}

TEST(ConsentAtStartTest, CrashCollectionWaitsForTheForm) {
  struct : Velmora::CrashReporter {
    void SetCollectionEnabled(bool isEnabled) override { isCollecting = isEnabled; }
    bool isCollecting = false;
  } crashes;
  ScriptedConsent platform;
  Player player({.install = [&](Engine::ContainerBuilder& builder) {
    builder.Replace<Velmora::CrashReporter>(crashes);
    builder.Replace<Velmora::ConsentPlatform>(platform);
  }});
  platform.updated({});
  // Twelve seconds with the form still open: the passing of time alone must not switch collection
  // on, only the dismissal below.
  player.Wait(12);
  EXPECT_FALSE(crashes.isCollecting);
  platform.dismissed({});
  WaitForScreen(player);
  EXPECT_TRUE(crashes.isCollecting);
}

}  // namespace
}  // namespace Tilvane
