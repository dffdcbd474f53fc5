/*
 * Checks how remote configuration documents are fetched, applied and cached. The fixture puts a
 * zipped old document where the cache belongs, gives the service a scripted backend and a storage
 * whose writes can be watched or made to fail, and records applied documents and raised events. A
 * typical test calls Initialize, then Fetch, and compares these records with what a second storage
 * reads from disk.
 */
#include <fstream>
#include <gmock/gmock.h>
#include <thread>

#include "Engine/Core/Files.h"
#include "Engine/Core/Gzip.h"
#include "Modules/RemoteSegmentation/RemoteSegmentationService.h"
#include "Support/ConsoleLines.h"
#include "Support/ScriptedBackend.h"
#include "Support/Started.h"
#include "Support/TemporaryFolder.h"

namespace Velmora {
namespace {

namespace fs = std::filesystem;
using namespace testing;
using Client = ScriptedHttpClient;
using enum ConfigUpdateResult;

// Old is longer than New, so remains of Old behind New would show. Both hold characters that take
// several bytes in UTF-8.
const std::string Old = R"({"data":{"configs":{"text":"the old and longer one, grüß dich"}}})";
const std::string New = R"({"data":{"configs":{"text":"新"}}})";

// Writes byte by byte and calls the test after every step, on the worker.
struct WatchedFiles : Engine::Files {
  // Keeps a reference, so a test can put in another function after the storage is built.
  explicit WatchedFiles(std::function<void()>& step) : afterStep(step) {}
  void Write(const fs::path& file, std::string_view text) override {
    // Begins with an empty file, so n bytes give n + 1 steps. The stream is a temporary that
    // closes at the end of its statement, before afterStep looks at the file.
    for (std::size_t size = 0; size <= text.size(); ++size) {
      std::ofstream(file, std::ios::binary) << text.substr(0, size);
      afterStep();
    }
  }
  void Move(const fs::path& from, const fs::path& to) override {
    Files::Move(from, to);
    afterStep();
  }
  std::function<void()>& afterStep;
};

class RemoteSegmentationTest : public Test {
 protected:
  RemoteSegmentationTest() {
    backend.LogIn();
    Engine::WriteFile(file, Engine::Gzip(Old));
  }

  void Initialize() {
    work.Start(service.Initialize([this](std::string_view document) {
      applied.emplace_back(document);
      return true;
    }));
  }
  bool Finish(const Started<bool>& task) {
    while (!task.IsDone()) {
      // The loop's time is simulated but the worker thread's is real, so frames are repeated, and
      // the processor yielded, until the file work is through.
      loop.RunFrame(0.1);
      std::this_thread::yield();
    }
    return *task;
  }
  bool Fetch(WebReply reply) {
    backend.client.replies = {std::move(reply)};
    return Finish(Started(service.Fetch({})));
  }
  // What the next start would read.
  std::string Cached() {
    // A separate storage with plain Files, so neither the service's memory nor afterStep has a
    // part in the answer.
    return LocalFileStorageService(folder.path, std::make_unique<Engine::Files>(), loop, ModuleLogger(false))
        .TryLoad("remote_config_data")
        .value_or("nothing");
  }

  TemporaryFolder folder;
  const fs::path file = folder.path / "remote_config_data.config";
  std::function<void()> afterStep = [] {};
  Engine::Loop loop;
  ScriptedBackend backend{loop};
  RemoteSegmentationSettings settings;
  LocalFileStorageService storage{folder.path, std::make_unique<WatchedFiles>(afterStep), loop,
                                  ModuleLogger(false)};
  RemoteSegmentationService service{settings, backend.authorized, backend.requestBuilder, storage};
  std::vector<std::string> applied;
  std::vector<ConfigUpdateResult> events;
  Engine::Connection updated =
      service.ConfigUpdated.Subscribe([this](ConfigUpdateResult result) { events.push_back(result); });
  // Declared last, so it goes before the service and the storage that its tasks use.
  Engine::TaskScope work;
};

TEST_F(RemoteSegmentationTest, AppliesTheCacheThenAppliesAndCachesWhatItFetches) {
  Initialize();
  EXPECT_TRUE(Fetch(Client::Text(New)));
  EXPECT_THAT(applied, ElementsAre(Old, New));
  EXPECT_THAT(events, ElementsAre(Success));
  EXPECT_EQ(backend.client.sent.at(0).path, "https://server/game/api/configuration");
  EXPECT_EQ(Cached(), New);
  // Lets the gzip tool judge the file, so the machine needs it and a shell.
  EXPECT_EQ(std::system(("gzip -t < " + file.string()).c_str()), 0);
}

TEST_F(RemoteSegmentationTest, WhatIsNoConfigurationIsAFailedFetch) {
  Initialize();
  // The first 20 bytes of New end right after the brace that opens configs, which leaves broken
  // JSON.
  for (const WebReply& reply : {Client::Text("<html>Log in</html>"), Client::Text(New.substr(0, 20)),
                                Client::Text("{}"), Client::Data("null"), Client::Refusal("Undefined")}) {
    EXPECT_FALSE(Fetch(reply)) << reply.body;
    // The exchange empties the list, so every reply has to raise exactly one Error of its own.
    EXPECT_THAT(std::exchange(events, {}), ElementsAre(Error));
  }
  EXPECT_TRUE(Fetch(Client::Text("")));  // nothing to deliver
  EXPECT_THAT(applied, ElementsAre(Old));
  EXPECT_EQ(Cached(), Old);
}

TEST_F(RemoteSegmentationTest, AKillAtAnyStepOfCachingLeavesTheOldOrTheNewDocument) {
  Initialize();
  std::vector<std::string> left;
  afterStep = [&] {
    // A missing file reads as "damaged" too, so a moment with no document in place would also fail
    // the test.
    left.push_back(Engine::Gunzip(Engine::ReadFile(file).value_or("")).value_or("damaged"));
  };
  Fetch(Client::Text(New));
  // The gzip header and trailer alone take 18 bytes, so more than 20 steps show that the writing
  // itself was watched.
  ASSERT_GT(left.size(), 20);
  EXPECT_THAT(left, Each(AnyOf(Old, New)));
  EXPECT_EQ(left.back(), New);
}

TEST_F(RemoteSegmentationTest, ADamagedCacheCountsAsMissing) {
  const std::string whole = Engine::Gzip(Old);
  std::string flipped = whole;
  // A gzip file ends with four bytes of checksum and four of length, so size - 6 is the third
  // checksum byte: the text unpacks but does not match.
  flipped[flipped.size() - 6] ^= 1;  // in the checksum
  for (const std::string& bytes :
       {whole.substr(0, whole.size() - 1), whole.substr(0, 20), flipped, Old, {}}) {
    Engine::WriteFile(file, bytes);
    Initialize();
  }
  fs::remove(file);
  // A directory cannot be read as a file, and the fetch below must still get New into its place.
  fs::create_directory(file);
  Initialize();
  EXPECT_THAT(applied, IsEmpty());
  Fetch(Client::Text(New));
  EXPECT_EQ(Cached(), New);
}

TEST_F(RemoteSegmentationTest, AFullDiskIsLoggedAndTheDocumentStillUsed) {
  Initialize();
  ConsoleLines console;
  // Throws at the first step, when the empty temporary file already exists and has to be removed
  // again.
  afterStep = [] { throw std::runtime_error("No space left"); };
  EXPECT_TRUE(Fetch(Client::Text(New)));
  EXPECT_THAT(console.Take(), HasSubstr("cannot be cached"));
  EXPECT_THAT(applied, ElementsAre(Old, New));
  EXPECT_EQ(Cached(), Old);
  EXPECT_FALSE(fs::exists(folder.path / "remote_config_data.tmp")) << "would keep the disk full";
}

TEST_F(RemoteSegmentationTest, ASaveUnderWayDoesNotUndoClear) {
  Initialize();
  backend.client.replies = {Client::Text(New)};
  const Started fetch(service.Fetch({}));
  loop.RunFrame(0.1);
  ASSERT_THAT(applied, ElementsAre(Old, New));
  // New is applied, but its save may still be on the worker. Once that has run out, neither a
  // document nor a temporary file may remain.
  service.Clear();
  Finish(fetch);
  EXPECT_TRUE(fs::is_empty(folder.path));
  EXPECT_FALSE(service.ApplyConfig());
}

TEST_F(RemoteSegmentationTest, FetchesRunInTurnAndSendTheParametersOfThatMoment) {
  struct Params : AuthorizedRequest {
    int level = 1;
    void Fields(Detail::FieldWriter& field) { field("level", level); }
  } params;
  Initialize();
  backend.client.replies = {Client::Refusal("Undefined"), Client::Text(New)};
  const Started first(service.Fetch({}));
  {
    // Dropped at the brace while it waits behind the first, so it sends nothing and two requests
    // remain in total.
    const Started cancelled(service.Fetch({}));
  }
  const Started second(service.Fetch(params, {.timeoutSeconds = 15}));
  // The fields are read when the request's turn comes, so 2 is sent, and params has to live until
  // then.
  params.level = 2;
  EXPECT_EQ(backend.client.sent.size(), 1);
  EXPECT_TRUE(Finish(second));
  EXPECT_FALSE(*first);
  ASSERT_EQ(backend.client.sent.size(), 2);
  EXPECT_THAT(backend.client.sent[1].content, HasSubstr(R"("level":2)"));
  EXPECT_EQ(backend.client.sent[1].timeout, 15);
}

TEST_F(RemoteSegmentationTest, WhileBlockedADocumentIsOnlyCached) {
  EXPECT_FALSE(service.ApplyConfig());
  Initialize();
  service.BlockConfigUpdate(true);
  EXPECT_TRUE(Fetch(Client::Text(New)));
  EXPECT_FALSE(Fetch(Client::Text("<html>")));
  // The failed fetch before this does not lose New: ApplyConfig hands it over once the block is
  // lifted.
  EXPECT_FALSE(service.ApplyConfig());
  EXPECT_THAT(applied, ElementsAre(Old));
  service.BlockConfigUpdate(false);
  EXPECT_TRUE(service.ApplyConfig());
  EXPECT_THAT(applied, ElementsAre(Old, New));
}

TEST_F(RemoteSegmentationTest, WithOnlyTheDefaultsNothingIsTakenIn) {
  // Reaches the service although it is built already, so the service must look at this object and
  // not at a copy.
  settings.useOnlyDefaultConfig = true;
  Initialize();
  EXPECT_TRUE(Fetch(Client::Text(New)));
  EXPECT_FALSE(Fetch(Client::Refusal("Undefined")));
  EXPECT_THAT(applied, IsEmpty());
  EXPECT_THAT(events, ElementsAre(Error));
  EXPECT_EQ(Cached(), Old);
}

TEST_F(RemoteSegmentationTest, AnUpdateIsRequiredOnlyWhenTheBackendSaysSo) {
  EXPECT_FALSE(Finish(Started(service.IsUpdateRequired({}))));
  ASSERT_EQ(backend.client.sent.size(), 3);
  // Finish moves in frames of 0.1 s, so waits and answers end a little late, which the tolerance
  // takes in.
  EXPECT_NEAR(backend.client.sent[2].time, 8.2, 0.45);
  EXPECT_EQ(backend.client.sent[2].path, "https://server/game/api/configuration-change/check");

  backend.client.replies = {Client::Data(R"({"isChanged":false})"), Client::Data(R"({"isChanged":true})")};
  EXPECT_FALSE(Finish(Started(service.IsUpdateRequired({}))));
  EXPECT_TRUE(Finish(Started(service.IsUpdateRequired({}))));
}

}  // namespace
}  // namespace Velmora
