/*
 * Follows analytics events from recording through batch files to a scripted server, and compares
 * what arrived with what was recorded and written. The rig passes disk steps and uploads through
 * one predicate, which lets a test fail or kill the process at a chosen step. Launch builds a new
 * element on the same folder, as the next start of the program would. The last tests use the same
 * rig for an element that keeps its events in memory only.
 */
#include <gmock/gmock.h>

#include "Engine/Core/Guid.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsElement.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsElementWithoutFile.h"
#include "Platform/BuildInfo.h"
#include "Support/ConsoleLines.h"
#include "Support/InlineBatchWorker.h"
#include "Support/ScriptedBackend.h"
#include "Support/TemporaryFolder.h"

namespace Velmora {
namespace {

namespace fs = std::filesystem;
using testing::DoubleNear;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// The outer object of the request body; the events lie one level down, under request_data.
struct Envelope {
  InHouseAnalyticsRequest request;
  void Fields(auto& field) { field("request_data", request); }
};

// An element with a server that keeps what it receives, and a disk that can fail.
struct Rig : IInternetReachabilityProvider {
  struct Disk : BatchDisk {
    explicit Disk(Rig& rig) : rig(rig) {}
    // A kill in this step leaves half of the text in the file, as a torn line. The name goes into
    // written only after the whole text has been appended, so written lists the events that a
    // later launch must be able to find.
    void Append(const fs::path& file, std::string_view text) override {
      Step("append", [&] { BatchDisk::Append(file, text.substr(0, text.size() / 2)); });
      BatchDisk::Append(file, text);
      EventInfo event;
      FromJson(text, event);
      rig.written.push_back(event.eventName);
    }
    void Write(const fs::path& file, std::string_view text) override {
      Step("write", [&] { Files::Write(file, text.substr(0, text.size() / 2)); });
      Files::Write(file, text);
    }
    void Move(const fs::path& from, const fs::path& to) override {
      Step("move");
      Files::Move(from, to);
    }
    void Delete(const fs::path& file) override {
      Step("delete");
      Files::Delete(file);
    }
    // Runs before the real operation and throws if that must not happen. A process that is already
    // dead does not ask the predicate and changes nothing more on the disk. A predicate that
    // returns true fails the step without a trace.
    void Step(std::string_view step, const std::function<void()>& doHalf = [] {}) {
      if (!rig.isDead && !rig.fails(step)) {
        // Looks again because the predicate itself may have just killed the process. Only then is
        // the step left half done.
        if (!rig.isDead) return;
        doHalf();
      }
      throw fs::filesystem_error("on purpose", std::make_error_code(std::errc::no_space_on_device));
    }
    Rig& rig;
  };

  explicit Rig(bool hasServer = true) : backend(loop, hasServer) {
    backend.client.otherwise = [this](const RequestParams& request) {
      if (isDead) return ScriptedHttpClient::NoConnection();
      Envelope envelope;
      FromJson(request.content, envelope);
      // Stored before the answer is chosen, so a refused batch counts as received too. Its events
      // come again later, which is why Arrived counts each name once.
      batches.push_back(envelope.request.events);
      return fails("upload") ? ScriptedHttpClient::Refusal("Undefined") : ScriptedHttpClient::Data("{}");
    };
  }

  bool IsReachable() const override { return isOnline; }

  // The old element goes while isDead still has its value. After a kill, whatever its destructor
  // tries to save fails, as it would in a process that is gone; without a kill it can still write.
  void Launch() {
    element.reset();
    isDead = false;
    element.emplace(InHouseAnalyticsElement::Services{loop, events, data, *worker, upload}, settings,
                    std::make_unique<Disk>(*this));
    element->Initialize({"install", 3});
  }
  void Kill() {
    isDead = true;
    Launch();
  }
  void LogIn(int userId = 7) {
    backend.LogIn();
    backend.session.UpdateAccounts({{userId}});
  }
  // Names are the running numbers "0", "1" and so on, taken from the size before the name is
  // added. They are unique within a rig, and recorded keeps them in order.
  void Record(int count) {
    for (; count > 0; --count)
      element->InternalSendEvent(recorded.emplace_back(std::to_string(recorded.size())), {});
  }
  // No frame is run here, so the check demands that the handlers finish their work within the
  // call.
  void Pause(bool isPaused) {
    Engine::TaskScope pause;
    pause.Start(events.InvokePause(isPaused));
    EXPECT_TRUE(pause.IsIdle());
  }

  // Each name once, as it first arrived. An event that comes again must have the same UUID.
  std::vector<std::string> Arrived() const {
    std::vector<std::string> names;
    std::map<std::string, std::string> uuids;
    for (const auto& event : batches | std::views::join) {
      const auto [known, isNew] = uuids.emplace(event.eventName, event.eventUuid);
      if (isNew) names.push_back(event.eventName);
      EXPECT_EQ(known->second, event.eventUuid);
    }
    return names;
  }
  std::vector<std::size_t> BatchSizes() const {
    std::vector<std::size_t> sizes;
    for (const auto& batch : batches) sizes.push_back(batch.size());
    return sizes;
  }
  // Whole seconds between neighbouring requests, refused ones included. Rounding down hides the
  // fraction of a second that the frames add.
  std::vector<double> Intervals() const {
    std::vector<double> intervals;
    const auto& sent = backend.client.sent;
    for (std::size_t i = 1; i < sent.size(); ++i)
      intervals.push_back(std::floor(sent[i].time - sent[i - 1].time));
    return intervals;
  }

  // Asked with append, write, move, delete or upload; true makes that step fail.
  std::function<bool(std::string_view step)> fails = [](std::string_view) { return false; };
  bool isDead = false;  // the process was killed: nothing reaches the disk or the server
  bool isOnline = true;
  std::vector<std::string> recorded, written;
  std::vector<std::vector<InHouseAnalyticsRequestData>> batches;

  TemporaryFolder folder;
  DataFolder data{folder.path};
  fs::path stream = folder.path / "event_stream";
  Engine::Loop loop;
  ScriptedBackend backend;
  RuntimePlatform platform = RuntimePlatform::Desktop;
  InHouseUploader::Services upload{backend.session, backend.authorized, backend.requestBuilder, *this,
                                   platform};
  ApplicationEventsInvoker events{loop};
  std::unique_ptr<BatchWorker> worker = std::make_unique<InlineBatchWorker>(loop);
  InHouseAnalyticsSettings settings;
  // Declared last so that it is destroyed first: it was given references to the loop, the data
  // folder, the worker and the upload services above.
  std::optional<InHouseAnalyticsElement> element;
};

class InHouseAnalyticsTest : public testing::Test, protected Rig {
 protected:
  // The element exists before the test body starts, so a test that changes settings or worker has
  // to launch again.
  InHouseAnalyticsTest() { Launch(); }
  // The lambda keeps a view, not a copy, so the name must outlive it, as a literal does. An empty
  // name matches no step and ends the failures.
  void FailAt(std::string_view failing) {
    fails = [failing](std::string_view step) { return step == failing; };
  }
};

TEST(TimeOrderedGuidTest, BeginsWithTheTime) {
  // The milliseconds fill the first 48 bits, 017f22e2-79b0. After the version digit 7 come the
  // remaining 500 microseconds as a fraction of 4096: 500 / 1000 * 4096 = 2048 = 0x800, hence
  // 7800.
  const std::chrono::system_clock::time_point time(std::chrono::microseconds(0x017f22e279b0 * 1000 + 500));
  EXPECT_THAT(Engine::NewTimeOrderedGuid(time),
              testing::MatchesRegex("017f22e2-79b0-7800-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
  EXPECT_NE(Engine::NewTimeOrderedGuid(time), Engine::NewTimeOrderedGuid(time));
}

TEST_F(InHouseAnalyticsTest, AnEventCarriesWhatWasKnownWhenItWasRecorded) {
  element->InternalSendEvent("before", {{"z", "1,5"}, {"a\"", true}, {"none", {}}});
  LogIn(7);
  element->ConfigureParams({"hash"});
  element->InternalSendEvent("after", {{"session_id", "own"}});
  // The second event keeps user 7, who was logged in when it was recorded. The first had no user
  // then and goes up with the one known at the upload, 8.
  LogIn(8);
  loop.Advance(1);

  ASSERT_THAT(BatchSizes(), ElementsAre(2));
  const auto &before = batches[0][0], &after = batches[0][1];
  // The decimal comma becomes a point, true becomes True, and a missing value becomes an empty
  // string. The session and the hash are added only where the event has no parameter of that name,
  // as the next check shows.
  EXPECT_EQ(before.eventValue, R"({"z":"1.5","a\"":"True","none":"","session_id":"3","config_hash":""})");
  EXPECT_EQ(after.eventValue, R"({"session_id":"own","config_hash":"hash"})");
  EXPECT_EQ(after.userId, "7");
  EXPECT_THAT(before.eventTime, testing::MatchesRegex("20..-..-..T..:..:..\\.[0-9]{6}"));
  EXPECT_EQ(backend.client.sent[0].path, "https://server/game/api/event/log");
  EXPECT_THAT(
      backend.client.sent[0].content,
      HasSubstr(R"(","events":[{"bundle_id":"com.velmora.tilvane","platform":"linux","event_time":")" +
                before.eventTime + R"(","user_id":"8","appsflyer_id":"install","event_name":"before",)" +
                R"("event_value":)" + ToJson(before.eventValue) + R"(,"app_version":")" +
                LoadBuildInfo().version + R"(","event_uuid":")" + before.eventUuid + "\"}"));
}

TEST_F(InHouseAnalyticsTest, ThreeThousandEventsGoUpAfterTheLoginInOrderThirtyAtATime) {
  settings.maxBatchSizeBytes = 150'000;
  Launch();
  Record(3000);
  loop.Advance(45);
  EXPECT_THAT(backend.client.sent, IsEmpty());
  LogIn();
  loop.Advance(25);
  EXPECT_EQ(Arrived(), recorded);
  EXPECT_EQ(BatchSizes(), std::vector<std::size_t>(100, 30));
  EXPECT_TRUE(fs::is_empty(stream));
}

TEST_F(InHouseAnalyticsTest, FailuresBackOffUntilASuccessAndAReturnAllowsOneAttempt) {
  LogIn();
  FailAt("upload");
  Record(1);
  // The waits of 2, 6, 10 and 120 seconds put attempts at about 0, 2, 8, 18 and 138. The return at
  // 140 allows one more, and the next is due 120 seconds later, at about 260. The failure is
  // lifted at 259, so that one succeeds, and the event recorded afterwards starts again with a
  // wait of 2.
  loop.Advance(140);
  EXPECT_EQ(written, recorded);
  Pause(true);
  Pause(false);
  loop.Advance(119);
  FailAt("");
  loop.Advance(3);
  FailAt("upload");
  Record(1);
  loop.Advance(3);
  EXPECT_THAT(Intervals(), ElementsAre(2, 6, 10, 120, 1, 120, 1, 2));
}

TEST_F(InHouseAnalyticsTest, APauseCancelsTheUploadAndWritesBeforeItReturns) {
  LogIn();
  backend.client.answerTime = 3;
  Record(60);
  // Long enough for the first batch to leave, too short for its answer after 3 seconds. The
  // cancelled batch was never confirmed, so its 30 events are sent again after the return: 30, 30
  // and 1, at 3 seconds each within the last 7.
  loop.Advance(0.2);
  Pause(true);
  EXPECT_EQ(written, recorded);
  Record(1);
  loop.Advance(5);
  EXPECT_EQ(written, recorded);
  EXPECT_THAT(BatchSizes(), ElementsAre(30));
  Pause(false);
  loop.Advance(7);
  EXPECT_THAT(BatchSizes(), ElementsAre(30, 30, 30, 1));
}

TEST_F(InHouseAnalyticsTest, AForcedBackgroundSendIsOneAttempt) {
  settings.forceBackgroundSend = true;
  Launch();
  LogIn();
  Record(40);
  // No frame has run since the events were recorded, so nothing was sent before the pause. One
  // batch of 30 goes out and the other 10 events stay behind.
  Pause(true);
  loop.Advance(5);
  EXPECT_THAT(BatchSizes(), ElementsAre(30));
}

TEST_F(InHouseAnalyticsTest, AcceptedEventsThatCannotBeRemovedAreNotSentAgainAndCountAsAFailure) {
  Record(70);
  // The first element held the 70 events, so they reach the second one only through the files.
  // That makes the uploads depend on removing events from disk.
  Launch();
  FailAt("write");
  LogIn();
  ConsoleLines console;
  loop.Advance(30);
  EXPECT_THAT(console.Take(), HasSubstr("Updating events failed"));
  // The server accepts every batch, yet the gaps are those of failed attempts, because the file
  // could not be rewritten. The batch sizes add up to 70, so nothing went up twice.
  EXPECT_THAT(Intervals(), ElementsAre(2, 6));
  EXPECT_THAT(BatchSizes(), ElementsAre(30, 30, 10));
  EXPECT_EQ(Arrived(), recorded);
  EXPECT_TRUE(fs::is_empty(stream));
}

TEST_F(InHouseAnalyticsTest, EventsGoUpFromMemoryWhileTheDiskIsFull) {
  int attempts = 0;
  // The incremented counter is never zero here, so every append fails and is counted, while other
  // steps are left alone.
  fails = [&](std::string_view step) { return step == "append" && ++attempts; };
  Record(200);
  loop.Advance(10);
  EXPECT_EQ(attempts, 3);
  LogIn();
  loop.Advance(2);
  EXPECT_EQ(Arrived(), recorded);
}

TEST_F(InHouseAnalyticsTest, WithoutANetworkNothingIsSent) {
  LogIn();
  isOnline = false;
  Record(1);
  loop.Advance(5);
  EXPECT_THAT(backend.client.sent, IsEmpty());
  isOnline = true;
  loop.Advance(5);
  EXPECT_EQ(Arrived(), recorded);
}

TEST(InHouseWithoutServerTest, NoUploadIsTriedAndTheLoopSleeps) {
  Rig rig(/*hasServer=*/false);
  rig.Launch();
  rig.LogIn();
  rig.Record(12);
  rig.loop.Advance(2.25);
  EXPECT_THAT(rig.written, SizeIs(12));
  EXPECT_THAT(rig.backend.client.sent, IsEmpty());
  // With 0.75 seconds left to sleep after 2.25, the loop next wakes at about 3 seconds; no waiting
  // upload wakes it earlier.
  EXPECT_THAT(rig.loop.IdleTime(), DoubleNear(0.75, 0.01));
}

TEST_F(InHouseAnalyticsTest, OtherThreadsMayRecordWhileAWorkerRemovesAndThePlayerPauses) {
  // The element refers to the worker and has to go before the worker is replaced.
  element.reset();
  worker = std::make_unique<BatchWorker>(loop);
  Launch();
  LogIn();
  const std::jthread other([this] { Record(300); });
  // The limit is in real time because the worker's thread does not follow the simulated clock.
  // Rounds 0, 5, 10 and so on are paused, the others are not.
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
  for (int round = 0; Arrived().size() < 300 && std::chrono::steady_clock::now() < end; ++round) {
    Pause(round % 5 == 0);
    loop.Advance(0.1);
  }
  ASSERT_THAT(Arrived(), SizeIs(300));
  EXPECT_EQ(Arrived(), recorded);
}

enum class Fault { Kill, FullDisk, ServerError, Pause };

class InHouseFaultTest : public testing::TestWithParam<Fault> {};

// Repeats the same run and moves the fault one step further each time. The bound is the number of
// steps the previous run took: after a run of 30 steps, 0 to 29, a fault at step 30 is not
// reached, and that is the last round.
TEST_P(InHouseFaultTest, NoWrittenEventIsLostWhicheverStepItStrikesAt) {
  const Fault fault = GetParam();
  int steps = 0;
  for (int faultyStep = 0; faultyStep <= steps; ++faultyStep) {
    SCOPED_TRACE(faultyStep);
    Rig rig;
    rig.settings = {.maxEventsBufferSize = 6, .eventCacheSendSize = 4, .maxBatchSizeBytes = 1400};
    bool isPauseDue = false;
    steps = 0;
    // Since is 0 at the chosen step. A kill strikes once, whereas a full disk or a server error
    // lasts for up to three steps, and only for those of its own kind.
    rig.fails = [&](std::string_view step) {
      const int since = steps++ - faultyStep;
      rig.isDead = fault == Fault::Kill && since == 0;
      // Only noted here, since this runs in the middle of a disk step or an upload; the pause
      // follows after the frame.
      isPauseDue |= fault == Fault::Pause && since == 0;
      return since >= 0 && since < 3 && fault == (step == "upload" ? Fault::ServerError : Fault::FullDisk);
    };
    rig.Launch();
    rig.Record(12);
    for (int frame = 0; frame < 500; ++frame) {
      // The first dozen events have 0.3 seconds without a login, so the faults also strike while
      // events can only be written.
      if (frame == 6) {
        rig.LogIn();
        rig.Record(12);
      }
      rig.loop.RunFrame(0.05);
      if (std::exchange(isPauseDue, false)) {
        rig.Pause(true);
        // Killing the process right after the pause shows that the pause had saved everything: the
        // check below still expects all recorded events.
        rig.Kill();
      }
      if (rig.isDead) rig.Launch();
    }
    EXPECT_THAT(rig.Arrived(), testing::IsSupersetOf(rig.written));
    // A kill may cost events that had not been written yet, so only the other faults must deliver
    // every event in order.
    if (fault != Fault::Kill) EXPECT_EQ(rig.Arrived(), rig.recorded);
    EXPECT_TRUE(fs::is_empty(rig.stream));
  }
  // Guards against a run that hardly touches the disk or the server and would pass without testing
  // much.
  EXPECT_GT(steps, 25);
}
INSTANTIATE_TEST_SUITE_P(, InHouseFaultTest,
                         testing::Values(Fault::Kill, Fault::FullDisk, Fault::ServerError, Fault::Pause));

class InHouseWithoutFileTest : public testing::Test, protected Rig {
 protected:
  InHouseWithoutFileTest() { inMemory.Initialize({"install", 3}); }
  void Send(int count) {
    for (int i = 0; i < count; ++i) inMemory.InternalSendEvent(std::to_string(i), {{"none", {}}});
  }
  InHouseAnalyticsElementWithoutFile inMemory{loop, upload, {.bufferSize = 45, .maxBatchSize = 0}};
};

TEST_F(InHouseWithoutFileTest, AFullQueueDropsTheNewestAndGoesUpAfterTheLogin) {
  // The queue holds 45, so events 0 to 44 stay and the last five are dropped. They go up as 30 and
  // 15, which makes 44 the last name to arrive.
  Send(50);
  loop.Advance(1);
  EXPECT_THAT(backend.client.sent, IsEmpty());
  LogIn();
  loop.Advance(0.06);
  EXPECT_THAT(BatchSizes(), ElementsAre(30));
  loop.Advance(1);
  ASSERT_THAT(BatchSizes(), ElementsAre(30, 15));
  EXPECT_EQ(batches[1].back().eventName, "44");
  EXPECT_EQ(batches[1].back().eventValue, R"({"none":"","session_id":"3","config_hash":""})");
  EXPECT_EQ(batches[1].back().userId, "7");
}

TEST_F(InHouseWithoutFileTest, AFailedBatchIsRetriedUntilItIsCleared) {
  LogIn();
  fails = [](std::string_view) { return true; };
  Send(1);
  // Refused attempts fall at about 0, 10, 40, 100, 220 and 340 seconds, so this takes in six of
  // them, and the wait has settled at 120.
  loop.Advance(345);
  inMemory.Clear();
  Send(1);
  loop.Advance(130);
  EXPECT_THAT(Intervals(), ElementsAre(10, 30, 60, 120, 120));
  EXPECT_THAT(Arrived(), SizeIs(1));
}

}  // namespace
}  // namespace Velmora
