/*
 * Checks how the time a ping takes becomes a connection grade. A scripted client answers after a
 * set time, the loop is moved by hand, and a started measurement is read once the loop has passed
 * its answer.
 */
#include <gmock/gmock.h>

#include "Modules/NetworkQuality/NetworkQualityService.h"
#include "Support/ScriptedBackend.h"
#include "Support/Started.h"

namespace Velmora {
namespace {

using Client = ScriptedHttpClient;
using enum ConnectionQuality;

class NetworkQualityTest : public testing::Test {
 protected:
  Engine::Loop loop;
  ScriptedBackend backend{loop};
  Device device;
  NetworkQualityService service{
      {backend.http, backend.requestBuilder, device, loop}, {}, ModuleLogger(false)};
};

TEST_F(NetworkQualityTest, GradesByRealTimeWhateverTheWallClockDoes) {
  // The times lie close to where the grade changes: 60 ms is still Ultra, 60.5 ms already High.
  const std::pair<double, ConnectionQuality> cases[] = {{60, Ultra},   {60.5, High},    {119, High},
                                                        {121, Medium}, {399, Medium},   {401, Low},
                                                        {899, Low},    {900.1, VeryLow}};
  for (const auto& [milliseconds, grade] : cases) {
    backend.client.replies = {Client::Text("")};
    backend.client.answerTime = milliseconds / 1000;
    const Started quality(service.GetConnectionQuality());
    // The skipped hour falls between request and answer. Timed by the wall clock, even a 60 ms
    // ping would be VeryLow.
    loop.WallTime().SkipTo(loop.WallTime().Now() + 3600);
    loop.RunFrame(backend.client.answerTime);
    EXPECT_EQ(*quality, grade) << milliseconds;
  }
}

TEST_F(NetworkQualityTest, EachMeasurementTimesItsOwnLastAttempt) {
  backend.client.answerTime = 0.08;
  backend.client.replies = {Client::NoConnection(), Client::Text(""), Client::Text("")};
  const Started retried(service.GetConnectionQuality());
  loop.Advance(1.9);
  backend.client.answerTime = 0.5;
  // The answer time is fixed when the request goes out, which Started causes at once, so it can be
  // set back on the next line. This one takes 500 ms and is Low; the other's retry takes 80 ms and
  // is High.
  const Started slow(service.GetConnectionQuality());
  backend.client.answerTime = 0.08;
  loop.Advance(1);
  EXPECT_EQ(*retried, High);
  EXPECT_EQ(*slow, Low);
}

TEST_F(NetworkQualityTest, AFailureIsVeryLowAfterOneRetry) {
  backend.client.answerTime = 0.01;
  // No reply is scripted, so both attempts fail.
  const Started quality(service.GetConnectionQuality());
  loop.Advance(3);
  EXPECT_EQ(*quality, VeryLow);
  ASSERT_EQ(backend.client.sent.size(), 2);
  EXPECT_EQ(backend.client.sent[0].path, "https://server/game/api/health/ping?ts=0");
}

}  // namespace
}  // namespace Velmora
