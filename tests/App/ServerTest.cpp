/*
 * Runs the whole game against a LocalBackend and checks its login, its content updates, and how
 * long a failing server may hold up the start. Times are those of the game's own loop, and a start
 * counts as finished when the first button can be tapped. The limits are relative to
 * UsualStartTime(), measured once in a game that is offline. Other tests read the requests that
 * the backend recorded, or search the files that a finished run left behind for secrets. The last
 * test swaps in a scripted HTTP client to show that nothing is sent when there is no server.
 */
#include <gmock/gmock.h>

#include "Engine/Core/EnumName.h"
#include "Engine/Core/Files.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Level/LevelsConverterHandler.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/Login/BackendLogin.h"
#include "Support/Player.h"
#include "Support/ScriptedBackend.h"
#include "Support/SoundLevel.h"
#include "Support/Started.h"

// Whole runs against the local backend, over real sockets.
namespace Tilvane {
namespace {

using testing::HasSubstr;
namespace fs = std::filesystem;

constexpr const char* LoginRoute = "api/secure/login/device";

bool WaitForLogin(Player& player, double seconds = 10) {
  // Returns false when the time runs out, so callers that need the login must assert the result.
  return player.WaitUntil([&] { return player.Get<Velmora::IBackendLogin>().IsLoggedIn(); }, seconds);
}

// Waits until there is something to tap, and tells how long the game has run by then.
double StartTime(Player& player) {
  player.WaitUntil([&] { return !player.Buttons().empty(); }, 30);
  return player.TheGame().Loop().RealTime().Now();
}

// Call it before making a player.
double UsualStartTime() {
  // Being static, it is measured once per process and reused by later tests. The offline game is
  // gone again before the value is returned.
  static const double time = [] {
    Player offline;
    return StartTime(offline);
  }();
  return time;
}

bool UpdateContent(Player& player) {
  // The service is passed as a parameter and not captured: a coroutine's frame keeps its
  // parameters, whereas captures would die with this temporary lambda while the task is still
  // running.
  const Started update([](IContentProvider& content) -> Engine::Task<bool> {
    co_await content.RequestContentUpdateAsync(false, true);
    // Says only that the request has ended, not that new content came; callers check the content
    // themselves.
    co_return true;
  }(player.Get<IContentProvider>()));
  return player.WaitUntil([&] { return update.IsDone(); }, 600);
}

TEST(ServerTest, TheGameLogsInAtEveryLaunchAsTheSameDevice) {
  LocalBackend backend;
  Player player({.language = "de", .isOnline = true, .backend = &backend});
  ASSERT_TRUE(WaitForLogin(player));
  player.Launch();
  ASSERT_TRUE(WaitForLogin(player));

  const auto logins = backend.Calls(LoginRoute);
  ASSERT_EQ(logins.size(), 2);
  EXPECT_THAT(logins[0].data, HasSubstr(R"("language":"German")"));
  EXPECT_THAT(logins[0].data, HasSubstr(R"("is_old":false)"));
  // The first launch reports a new device, the second a known one, and both must send the same
  // 36-character id.
  EXPECT_THAT(logins[1].data, HasSubstr(R"("is_old":true)"));
  std::map<std::string, std::string> first, second;
  Velmora::FromJson(logins[0].data, first);
  Velmora::FromJson(logins[1].data, second);
  EXPECT_EQ(first["device_id"].size(), 36);
  EXPECT_EQ(first["device_id"], second["device_id"]);
}

class FaultyServerTest : public testing::TestWithParam<LocalBackend::Fault> {};

// Measures the usual time before the faulty backend exists, then lets each kind of fault stand
// from the first request on. The game must start regardless, stay logged out for as long as the
// fault lasts, and log in without a relaunch once it is lifted.
TEST_P(FaultyServerTest, DelaysTheStartByFiveSecondsAtMostAndIsUsedOnceItRecovers) {
  const double usualTime = UsualStartTime();
  LocalBackend backend;
  backend.Misbehave(GetParam());
  Player player({.isOnline = true, .backend = &backend});
  EXPECT_LE(StartTime(player), usualTime + 5.1);  // a few frames for the steps to notice

  // Until the first login has used up its retries and the watchdog has taken over.
  for (int frame = 0; frame < 300; ++frame) player.TheGame().Loop().RunFrame(0.1);
  EXPECT_FALSE(player.Get<Velmora::IBackendLogin>().IsLoggedIn());
  backend.Misbehave(LocalBackend::Fault::None);
  EXPECT_TRUE(WaitForLogin(player, 20));
}

using enum LocalBackend::Fault;
INSTANTIATE_TEST_SUITE_P(, FaultyServerTest,
                         testing::Values(Silent, Refusing, ServerError, WebPage, HalfJson, NoToken),
                         [](const auto& test) { return Engine::NameOf(test.param); });

TEST(ServerTest, SilenceAfterTheLoginDelaysTheStartByFiveSecondsAtMost) {
  const double usualTime = UsualStartTime();
  LocalBackend backend;
  backend.SetRoute(LoginRoute, LocalBackend::Access::Signed, [&](const auto&) {
    // Falls silent while answering the login: this one answer still goes out with a token, and the
    // requests after it get nothing. That moves the silence to the steps behind the login.
    backend.Misbehave(Silent);
    return LocalBackend::Data(R"({"accessToken":"outdated"})");
  });
  Player player({.isOnline = true, .backend = &backend});
  EXPECT_LE(StartTime(player), usualTime + 5.1);
  EXPECT_TRUE(player.Get<Velmora::IBackendLogin>().IsLoggedIn());
  EXPECT_TRUE(player.WaitUntil([&] { return !backend.Calls("api/localization").empty(); }));
}

TEST(ServerTest, LevelsArriveAfterATokenRefreshAndNoFileHoldsASecret) {
  const Velmora::Disposable fullLog = Velmora::LogManager::WriteEverything();
  LocalBackend backend;
  Player player({.isOnline = true, .backend = &backend});
  ASSERT_TRUE(WaitForLogin(player));
  // Gets the first content update out of the way, so that the one after the token has expired is
  // the one being tested.
  ASSERT_TRUE(UpdateContent(player));

  backend.SetLevels("levels", LibraryOf(SoundLevel("sent")), R"(["1"])");
  // Daily levels that can't be read must not keep the ordinary levels of the same update from
  // arriving.
  backend.SetLevels("daily", "damaged", "damaged");
  backend.ExpireAccessToken();
  ASSERT_TRUE(UpdateContent(player));
  // Exactly one refresh: the expired token is renewed, and not once for each request.
  EXPECT_EQ(backend.Calls("api/secure/refresh-token").size(), 1);
  EXPECT_EQ(player.Get<ILevelsConverterHandler>().GetLevelData(1).themeName, "sent");

  std::map<std::string, std::string> login;
  Velmora::FromJson(backend.Calls(LoginRoute).front().data, login);
  player.Quit();
  // Without this check the search below would also pass if no log had been written at all.
  ASSERT_TRUE(fs::exists(player.DataFolder() / "Current.log"));
  for (const auto& file : fs::recursive_directory_iterator(player.DataFolder())) {
    if (!file.is_regular_file()) continue;
    SCOPED_TRACE(file.path().string());
    const std::string text = *Engine::ReadFile(file);
    for (const std::string& secret : backend.Secrets()) EXPECT_FALSE(text.contains(secret));
    const bool isPreferences = file.path().filename() == "preferences.json";
    // Works both ways: preferences.json must contain the device id, and no other file may.
    EXPECT_EQ(text.contains(login["device_id"]), isPreferences);
    if (isPreferences) EXPECT_EQ(file.status().permissions(), fs::perms::owner_read | fs::perms::owner_write);
  }
}

TEST(ServerTest, TheDeveloperBuildLogsThatTheServerRefusesTheSecret) {
  const Velmora::Disposable fullLog = Velmora::LogManager::WriteEverything();
  LocalBackend backend;
  // Has to be changed before the player is made, since the game logs in during its start.
  backend.Configuration().environments.front().secret = "mistyped";
  Player player({.isOnline = true, .backend = &backend});
  ASSERT_TRUE(player.WaitUntil([&] { return !backend.Calls(LoginRoute).empty(); }));
  player.Wait(1);
  player.Quit();
  // A missing log becomes an empty text, which fails the next expectation instead of ending the
  // test program.
  const std::string log = Engine::ReadFile(player.DataFolder() / "Current.log").value_or("");
  EXPECT_THAT(log, HasSubstr("Authorization failed"));
  EXPECT_FALSE(log.contains("mistyped"));
}

TEST(ServerTest, WithoutAServerNothingIsSentAndNothingKeepsTrying) {
  Player player({.isOnline = true, .install = [](Engine::ContainerBuilder& builder) {
                   builder.Replace<Velmora::IHttpClient, Velmora::ScriptedHttpClient>();
                 }});
  StartTime(player);
  for (int frame = 0; frame < 300; ++frame) player.TheGame().Loop().RunFrame(0.1);
  // The cast holds because the install step above put exactly this type in place of the client.
  EXPECT_THAT(static_cast<Velmora::ScriptedHttpClient&>(player.Get<Velmora::IHttpClient>()).sent,
              testing::IsEmpty());
}

}  // namespace
}  // namespace Tilvane
