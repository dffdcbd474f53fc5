/*
 * Checks how the server's time is fetched by ping, carried on by the device's uptime and saved for
 * the next launch. The loop brings answers and retries, while the fake uptime stands still until a
 * test sets it. A second service built on the same Preferences plays the next launch.
 */
#include <gmock/gmock.h>

#include "Engine/Assets/Preferences.h"
#include "Modules/ServerTime/ServerTimeService.h"
#include "Support/ScriptedBackend.h"
#include "Support/Started.h"
#include "Support/TemporaryFolder.h"

namespace Velmora {
namespace {

using Client = ScriptedHttpClient;
using Caching = ServerTimeCachingStatus;

struct Uptime : IUptimeProvider {
  double GetTime() const override { return seconds; }
  std::string GetBootId() const override { return boot; }
  double seconds = 50;
  std::string boot = "first";
};

class ServerTimeTest : public testing::Test {
 protected:
  // In hundredths of a second: the 1700000000.129 s of the ping make 170000000012.9, and the
  // fraction is cut off, not rounded up to 13.
  static constexpr std::int64_t Time = 170'000'000'012;
  static WebReply Ping() { return Client::Data(R"({"microtime":1700000000.129})"); }

  ServerTimeService Launch(Engine::Preferences& saved) {
    // The braces build the service directly in the caller's variable, so it is neither copied nor
    // moved.
    return {{backend.http, backend.requestBuilder, uptime, saved, loop}, {}, ModuleLogger(false)};
  }
  void Synchronise(ServerTimeService& time) {
    backend.client.replies = {Ping()};
    const Started update(time.UpdateServerTimeAsync(nullptr));
    loop.Advance(0.2);
    // A failed ASSERT leaves this helper but not the test that called it.
    ASSERT_TRUE(update->IsSuccess());
  }

  Engine::Loop loop;
  ScriptedBackend backend{loop};
  Uptime uptime;
  Engine::Preferences preferences;
  // Comes last because Launch uses the members above.
  ServerTimeService service = Launch(preferences);
};

TEST_F(ServerTimeTest, FollowsTheUptimeFromTheAnswerOnAndAcrossLaunches) {
  EXPECT_EQ(service.GetServerUtcTimeCentiseconds(), 0);
  EXPECT_EQ(service.CachingStatus(), Caching::NotCached);
  std::int64_t announced = 0;
  const auto connection = service.OnServerTimeSynced.Subscribe([&](std::int64_t time) { announced = time; });
  Synchronise(service);
  EXPECT_EQ(announced, Time);
  EXPECT_EQ(service.Status(), ServerTimeStatus::Synced);
  EXPECT_EQ(backend.client.sent.at(0).path, "https://server/game/api/health/ping?ts=0");
  EXPECT_EQ(preferences.Get<std::string>("m_st_t"), "170000000012");
  EXPECT_EQ(preferences.Get<std::string>("m_st_u"), "5000");

  // The time was saved at 50 s of uptime, stored as 5000. At 80 s, 30 s have passed, which adds
  // 3000.
  uptime.seconds = 80;
  EXPECT_EQ(service.GetServerUtcTimeCentiseconds(), Time + 3000);
  ServerTimeService next = Launch(preferences);
  EXPECT_EQ(next.GetServerUtcTimeCentiseconds(), Time + 3000);
  EXPECT_EQ(next.CachingStatus(), Caching::UsingOldCache);
}

TEST_F(ServerTimeTest, DropsASavedTimeThatIsDamagedOrFromAnotherBoot) {
  // An uptime of 40 s is below the saved 50 s, so the device has restarted. 9000 s would pass that
  // comparison, and the boot id gives the restart away. The last text is the largest signed 64-bit
  // number.
  const std::function<void()> changes[] = {
      [&] { uptime.seconds = 40; },
      [&] { uptime.seconds = 9000, uptime.boot = "second"; },
      [&] { preferences.Set("m_st_t", "17x"); },
      [&] { preferences.Set("m_st_t", "0"); },
      [&] { preferences.Set("m_st_t", "9223372036854775807"); },
  };
  for (const auto& change : changes) {
    // Saves a sound pair again, since the launch in the previous round removed both keys.
    Synchronise(service);
    change();
    ServerTimeService next = Launch(preferences);
    EXPECT_EQ(next.GetServerUtcTimeCentiseconds(), 0);
    EXPECT_EQ(next.CachingStatus(), Caching::CacheInvalidated);
    EXPECT_FALSE(preferences.Has("m_st_t") || preferences.Has("m_st_u"));
  }
}

TEST_F(ServerTimeTest, UsesATimeThatCannotBeSaved) {
  const TemporaryFolder folder;
  // A directory in place of the temporary file makes saving fail, which the ASSERT below confirms.
  std::filesystem::create_directory(folder.path / "preferences.tmp");
  Engine::Preferences unwritable(folder.path / "preferences.json");
  ServerTimeService time = Launch(unwritable);
  Synchronise(time);
  unwritable.Save();
  ASSERT_FALSE(std::filesystem::exists(folder.path / "preferences.json"));
  EXPECT_TRUE(time.IsCachedTimeAvailable());
}

TEST_F(ServerTimeTest, PingsEveryTenSecondsUntilAnAnswerIsATime) {
  // 1e300 parses as a number but does not fit into 64 bits, so it has to count as no answer.
  backend.client.replies = {Client::NoConnection(), Client::Text("<html>"), Client::Refusal("Undefined"),
                            Client::Data(R"({"microtime":1e300})"), Ping()};
  const Started update(service.UpdateServerTimeAsync(nullptr));
  // Pings go out after about 0, 10, 20, 30 and 40 s: at 39 s four have failed, and by 42 s the
  // fifth is answered.
  loop.Advance(39);
  EXPECT_EQ(service.Status(), ServerTimeStatus::Updating);
  loop.Advance(3);
  EXPECT_EQ(update->serverTimeCs, Time);
  EXPECT_EQ(backend.client.sent.size(), 5);
}

TEST_F(ServerTimeTest, CallersShareOneUpdateThatOutlivesThem) {
  backend.client.replies = {Ping()};
  {
    // Its end drops this caller but not the update, which the next caller joins without a second
    // ping.
    const Started impatient(service.UpdateServerTimeAsync(nullptr));
  }
  const Started second(service.UpdateServerTimeAsync(nullptr));
  loop.Advance(0.2);
  EXPECT_EQ(second->serverTimeCs, Time);
  EXPECT_EQ(backend.client.sent.size(), 1);
}

TEST_F(ServerTimeTest, EndsWhenThePolicyGivesUpOrItIsStopped) {
  // An empty list of delays allows no retry, whereas the null policy below goes on until it is
  // stopped.
  const Started once(service.UpdateServerTimeAsync(RetryAfter({})));
  loop.Advance(0.2);
  EXPECT_EQ(once->status, ServerTimeUpdateStatus::Failed);
  EXPECT_EQ(service.Status(), ServerTimeStatus::Failed);

  const Started endless(service.UpdateServerTimeAsync(nullptr));
  service.StopUpdate();
  loop.Advance(30);
  EXPECT_EQ(endless->status, ServerTimeUpdateStatus::Stopped);
  EXPECT_EQ(service.Status(), ServerTimeStatus::Stopped);
  // One ping for each of the two updates: without the stop, 30 s would have brought more.
  EXPECT_EQ(backend.client.sent.size(), 2);
}

TEST_F(ServerTimeTest, WithoutAServerItFailsAtOnce) {
  ScriptedBackend none(loop, false);
  ServerTimeService time({none.http, none.requestBuilder, uptime, preferences, loop}, {},
                         ModuleLogger(false));
  // No frame is run, so the result has to be there as soon as the task is started.
  EXPECT_EQ(Started(time.UpdateServerTimeAsync(nullptr))->status, ServerTimeUpdateStatus::Failed);
}

}  // namespace
}  // namespace Velmora
