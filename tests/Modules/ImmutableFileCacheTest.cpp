/*
 * Checks a write-once disk cache, both by what it answers and by the bytes it leaves on disk.
 * Every test has its own temporary folder and a loop it drives by hand, and must call Restart
 * before Set or Get, since no cache exists until then. Set and Get are tasks that Run drives to
 * their end, but the index may reach the disk later, so tests wait for its size before they read
 * files or restart.
 */
#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Core/Files.h"
#include "Modules/ImmutableCache/ImmutableFileCache.h"
#include "Support/TemporaryFolder.h"

namespace Velmora {
namespace {

namespace fs = std::filesystem;

class ImmutableFileCacheTest : public testing::Test {
 protected:
  // The assignment destroys the old cache before Initialize gives the new one the folder, so a
  // second call acts like the next run of the program on the same files.
  void Restart(std::int16_t version = 1, double validFrom = 0) {
    cache = std::make_unique<ImmutableFileCache>(loop, logger);
    cache->Initialize(folder.path, version, validFrom);
  }

  // "none" for what the cache does not have.
  std::string Get(CacheKey128 key) {
    std::string text;
    // The lambda captures nothing: a coroutine keeps its parameters in its frame, whereas captures
    // would die with the temporary lambda. The references stay valid because Run returns only once
    // the task has ended.
    Run([](ImmutableFileCache& from, CacheKey128 asked, std::string& answer) -> Engine::Task<> {
      const CacheData data = co_await from.Get(asked);
      answer = data ? *data : "none";
    }(*cache, key, text));
    return text;
  }
  void Set(CacheKey128 key, std::string data) { Run(cache->Set(key, std::move(data))); }

  // Turns a task into a blocking call. The exception is caught inside the scope and thrown again
  // here, which is what lets EXPECT_THROW see it.
  void Run(Engine::Task<> task) {
    std::exception_ptr failure;
    Engine::TaskScope scope;
    scope.Start([](Engine::Task<> work, std::exception_ptr& thrown) -> Engine::Task<> {
      try {
        co_await std::move(work);
      } catch (...) {
        thrown = std::current_exception();
      }
    }(std::move(task), failure));
    while (!scope.IsIdle()) loop.RunFrame(0);
    if (failure) std::rethrow_exception(failure);
  }

  // Until the bucket's index holds so many records.
  void WaitForIndex(std::uintmax_t records) {
    // For a file that does not exist yet, this overload returns the largest uintmax_t instead of
    // throwing. That number is odd, so it is no multiple of 42 and the wait goes on.
    std::error_code missing;
    while (fs::file_size(index, missing) != records * 42) loop.RunFrame(0.5);
  }

  TemporaryFolder folder;
  // The first key halves 1 and 0x101 share the low byte 01, and both entries are expected in this
  // bucket.
  const fs::path index = folder.path / "01" / "index.dat";
  Engine::Loop loop{1000};
  GlobalLogger logger{false};
  std::unique_ptr<ImmutableFileCache> cache;
};

TEST_F(ImmutableFileCacheTest, KeepsWhatIsSetForLaterRuns) {
  Restart();
  Set({1, 2}, "one");
  Set({0x101, 0}, std::string("t\0wo", 4));
  EXPECT_EQ(Get({1, 2}), "one");
  EXPECT_EQ(Get({2, 2}), "none");
  EXPECT_THROW(Set({1, 2}, "again"), CacheKeyAlreadyExistsException);
  EXPECT_THROW(Set({}, "nothing"), std::invalid_argument);
  WaitForIndex(2);
  // Key, version, time, segment, offset, length; then the other.
  const std::string bytes = *Engine::ReadFile(index);
  EXPECT_EQ(bytes.substr(0, 18), std::string("\1\0\0\0\0\0\0\0\2\0\0\0\0\0\0\0\1\0", 18));
  // Skips the first record of 42 bytes, then key, version and time (16 + 2 + 8 = 26). The second
  // entry starts at offset 7, behind the 4-byte length and the 3 bytes of the first.
  EXPECT_EQ(bytes.substr(42 + 26, 16), std::string("\0\0\0\0\7\0\0\0\0\0\0\0\4\0\0\0", 16));
  EXPECT_EQ(Engine::ReadFile(folder.path / "01/data0.dat"), std::string("\3\0\0\0one\4\0\0\0t\0wo", 15));

  Restart();
  EXPECT_THROW(Set({1, 2}, "again"), CacheKeyAlreadyExistsException);
  EXPECT_EQ(Get({1, 2}), "one");
  EXPECT_EQ(Get({0x101, 0}), std::string("t\0wo", 4));
}

TEST_F(ImmutableFileCacheTest, OtherVersionsAndOldEntriesGo) {
  Restart();
  Set({1, 1}, "old");
  WaitForIndex(1);
  const double now = loop.WallTime().Now();
  // The loop was started at 1000, so this bound still admits the entry; the time read after the
  // wait lies past it and drops it together with its data file.
  Restart(1, 1000);
  EXPECT_EQ(Get({1, 1}), "old");
  Restart(1, now);
  EXPECT_EQ(Get({1, 1}), "none");
  EXPECT_EQ(fs::file_size(index), 0);
  EXPECT_FALSE(fs::exists(folder.path / "01/data0.dat"));

  Set({1, 1}, "new");
  WaitForIndex(1);
  Restart(2);
  EXPECT_EQ(Get({1, 1}), "none");
}

TEST_F(ImmutableFileCacheTest, FilesAreSealedAfter256Entries) {
  Restart();
  // Each entry takes 5 bytes, a 4-byte length and the x. The 257th opens a second data file, while
  // one index goes on counting for both.
  for (std::uint64_t i = 1; i <= 257; ++i) Set({1, i}, "x");
  WaitForIndex(257);
  EXPECT_EQ(fs::file_size(folder.path / "01/data0.dat"), 256 * 5);
  EXPECT_EQ(fs::file_size(folder.path / "01/data1.dat"), 5);
}

TEST_F(ImmutableFileCacheTest, DamagedFilesCostOnlyWhatTheyHeld) {
  Restart();
  Set({1, 1}, "whole");
  Set({1, 2}, "cut");
  WaitForIndex(2);
  // The entries take 4 + 5 and 4 + 3 bytes, 16 in all, so this cuts one byte off the second and
  // leaves the first whole.
  fs::resize_file(folder.path / "01/data0.dat", 15);
  // A record torn by a crash, after one that claims more than there is and one that lies before the file.
  std::string bytes = *Engine::ReadFile(index);
  // Both copies start as the record of {1, 1}. Byte 8 is the low byte of the key's second half,
  // which turns them into {1, 3} and {1, 4}. Byte 41 is the high byte of the length, which becomes
  // 0x7f000005 or, read as a signed number, negative.
  std::string greedy = bytes.substr(0, 42), negative = greedy;
  greedy[8] = 3;
  greedy[41] = 0x7f;
  negative[8] = 4;
  negative[41] = '\xff';
  Engine::WriteFile(index, bytes + greedy + negative + bytes.substr(0, 20));

  Restart();
  EXPECT_EQ(Get({1, 1}), "whole");
  EXPECT_EQ(Get({1, 2}), "none");
  EXPECT_EQ(Get({1, 3}), "none");
  EXPECT_EQ(Get({1, 4}), "none");
  WaitForIndex(3);
  // Set again, it is sound again.
  Set({1, 2}, "mended");
  WaitForIndex(4);
  Restart();
  EXPECT_EQ(Get({1, 2}), "mended");
  EXPECT_EQ(Get({1, 3}), "none");
  EXPECT_EQ(Get({1, 1}), "whole");

  // Exactly ten records long, so the size alone does not give the damage away.
  Engine::WriteFile(index, std::string(420, '\xff'));
  Restart();
  EXPECT_EQ(Get({1, 1}), "none");
}

}  // namespace
}  // namespace Velmora
