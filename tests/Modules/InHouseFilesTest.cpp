/*
 * Checks how a queue of events becomes batch files, and how files are loaded, shortened and
 * dropped again. Write moves events from memory to disk, loading reads the oldest ones back, and a
 * removal takes two calls, one to mark the loaded batch and one to change the files. Files that a
 * test puts into the folder itself must be there before Open, which settles what an earlier run
 * left behind.
 */
#include <gmock/gmock.h>

#include "Engine/Core/Files.h"
#include "Modules/InHouseAnalytics/InHouseFileProvider.h"
#include "Support/FullDisk.h"
#include "Support/TemporaryFolder.h"

namespace Velmora {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;

// Must match byte for byte what the provider writes for an event from Write, because the size
// limit and the expected file contents are both computed from it.
std::string Line(const std::string& name) {
  return R"({"eventName":")" + name +
         R"(","eventData":"{}","time":"t","uuid":"u","userId":""})"
         "\n";
}

class InHouseFilesTest : public testing::Test {
 protected:
  // Two lines fill a file exactly.
  InHouseFileProvider& Open() {
    // A second call destroys the provider and builds a new one on the same folder, so only what is
    // on disk carries over.
    files.emplace(folder.path, InHouseAnalyticsSettings{.maxBatchSizeBytes = 2 * Line("a").size()},
                  std::make_unique<BatchDisk>(), ModuleLogger(false));
    files->Initialize();
    return *files;
  }
  void Write(const std::vector<std::string>& names) {
    // The queue outlives a failed call, so events that were not written are still there for the
    // next Write.
    for (const std::string& name : names) memory.push_back({name, "{}", "t", "u", ""});
    files->CacheBatches(memory);
  }
  void Put(const std::string& name, const std::string& text) { Engine::WriteFile(stream / name, text); }
  void Remove(const SendingBatchesInfo& batch) {
    files->MarkForRemoval(batch);
    files->RemoveBatchFromFile();
  }
  std::string Names() {
    std::string names;
    for (const EventInfo& event : files->LoadEventsFromFileToList(100).batches) names += event.eventName;
    return names;
  }
  // In the order of their names.
  std::vector<std::string> Texts() const {
    std::vector<std::string> texts;
    // A directory is listed in no particular order; the set sorts the paths.
    for (const auto& path : std::set<fs::path>(fs::directory_iterator(stream), {})) {
      texts.push_back(*Engine::ReadFile(path));
    }
    return texts;
  }

  TemporaryFolder folder;
  fs::path stream = folder.path / "event_stream";
  std::deque<EventInfo> memory;
  std::optional<InHouseFileProvider> files;
};

TEST_F(InHouseFilesTest, EventsFillTheNewestFileAndAnOversizedOneGetsItsOwn) {
  Open();
  Write({"a"});
  EXPECT_THAT(fs::directory_iterator(stream)->path().filename().string(),
              testing::MatchesRegex("eventbatch_20[0-9]{2}(_[0-9]{2}){2}_T(_[0-9]{2}){3}_[0-9]{3}_0\\.evb"));
  const std::string large(200, 'x');
  // The b still fits beside a. The large event does not fit beside c and exceeds the limit by
  // itself, so c and d each stay alone in a file.
  Write({"b", "c", large, "d"});
  EXPECT_THAT(Texts(), ElementsAre(Line("a") + Line("b"), Line("c"), Line(large), Line("d")));
}

TEST_F(InHouseFilesTest, TheOldestByNameIsDroppedEvenIfItWasRewrittenLastOrTheClockWasSetBack) {
  Put("eventbatch_2099_01_01_T_00_00_00_000_10.evb", Line("c") + Line("d"));
  // Number 9 comes before 10, although a plain text comparison would put it after. Removing a
  // rewrites this file, which must not make it count as newer.
  Put("eventbatch_2099_01_01_T_00_00_00_000_9.evb", Line("a") + Line("b"));
  Remove(Open().LoadEventsFromFileToList(1));
  // Fills three more files, which makes five with b and cd. The k needs a sixth, and b, alone in
  // the oldest, is dropped. The names from 2099 must still sort before the new ones.
  Write({"e", "f", "g", "h", "i", "j"});
  Open();
  EXPECT_EQ(Names(), "bcdefghij");
  Write({"k"});
  Open();
  EXPECT_EQ(Names(), "cdefghijk");
}

TEST_F(InHouseFilesTest, ABatchWhoseFileWasDroppedMeanwhileRemovesNoOtherEvents) {
  Open();
  Write({"a", "b", "c", "d", "e", "f", "g", "h", "i", "j"});
  // The batch is a, b and c. Writing k drops the file with a and b, so the removal may take only c
  // from the next one.
  const auto batch = files->LoadEventsFromFileToList(3);
  Write({"k"});
  Remove(batch);
  EXPECT_EQ(Names(), "defghijk");
}

TEST_F(InHouseFilesTest, UnreadableLinesAreRemovedWithTheBatchAndACutLineCostsNoOtherEvent) {
  Put("eventbatch_1.evb", "");
  // A blank line, an object that lacks fields, and one sound event. With the empty file before and
  // the torn line after it, that makes four corrupted entries.
  Put("eventbatch_2.evb", "\n{\"eventName\":\"x\"}\n" + Line("a"));
  Put("eventbatch_3.evb", "{\"eventNa");
  Open();
  Write({"b", "c"});
  const auto batch = files->LoadEventsFromFileToList(2);
  EXPECT_THAT(batch.corruptedBatches, ElementsAre("Empty", "Empty", "{\"eventName\":\"x\"}", "{\"eventNa"));
  EXPECT_EQ(Names(), "abc");
  Remove(batch);
  EXPECT_THAT(Texts(), ElementsAre(Line("c")));
}

TEST_F(InHouseFilesTest, TheStartSettlesInterruptedRemovals) {
  Put("eventbatch_1.evb", Line("a"));
  Put("eventbatch_1.evb_temp.tmp", Line("x"));
  // With no original beside it, the temporary file is the only copy and takes its place. Where the
  // original exists it wins, and an empty temporary file leaves nothing behind.
  Put("eventbatch_2.evb_temp.tmp", Line("b"));
  Put("eventbatch_3.evb_temp.tmp", "");
  Put("foreign_temp.tmp", "foreign");
  Open();
  EXPECT_THAT(Texts(), ElementsAre(Line("a"), Line("b"), "foreign"));
  EXPECT_EQ(Names(), "ab");
}

TEST_F(InHouseFilesTest, AWriteThatFailsWithinALineNeitherLosesNorRepeatsAnEvent) {
  Open();
  {
    // Room for the first line and all of the second but its line feed. So a counts as written,
    // while b and c stay in memory, and the retry must not leave b in the file twice.
    const FullDisk allButTheLineFeed(2 * Line("a").size() - 1);
    EXPECT_THROW(Write({"a", "b", "c"}), fs::filesystem_error);
  }

  EXPECT_EQ(memory.size(), 2u);
  Write({});
  EXPECT_EQ(Names(), "abc");
}

}  // namespace
}  // namespace Velmora
