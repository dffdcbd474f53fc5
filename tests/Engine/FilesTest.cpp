/*
 * Checks that saved data survives failed writes, damaged files and late workers. The file test
 * covers replacing a file through a temporary neighbour. The preference tests build on that: they
 * change values, save at once, on a worker or by destruction, and then open the same file with a
 * new Preferences object to see what really reached the disk.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Assets/Preferences.h"
#include "Engine/Core/Console.h"
#include "Engine/Core/Files.h"
#include "Engine/Loop/Loop.h"
#include "Support/TemporaryFolder.h"
#include "Support/UnreadableFile.h"

namespace Engine {
namespace {

namespace fs = std::filesystem;

TEST(FilesTest, AFileIsReplacedWholeOrNotAtAll) {
  const TemporaryFolder folder;
  // The folder "new" does not exist yet; writing has to create it.
  const fs::path file = folder.path / "new" / "user_data.sav";
  EXPECT_EQ(ReadFile(file), std::nullopt);
  WriteFileSafely(file, "first, and longer");
  // The length is given because the text contains a zero byte: 6 letters, 2 for the line end, 1
  // zero and 3 for the euro sign make 12. It is shorter than the first text, so leftovers of that
  // would show.
  const std::string second("zweite\r\n\0€", 12);
  WriteFileSafely(file, second);
  EXPECT_EQ(ReadFile(file), second);
  EXPECT_FALSE(fs::exists(folder.path / "new" / "user_data.tmp"));

  // A folder in the place of the temporary file makes the write fail before the real file is
  // touched.
  fs::create_directory(folder.path / "new" / "user_data.tmp");
  EXPECT_THROW(WriteFileSafely(file, "third"), fs::filesystem_error);
  EXPECT_EQ(ReadFile(file), second);
  // A missing file gives nullopt, but one that exists and cannot be read throws. Callers can so
  // tell "nothing saved yet" from an error.
  EXPECT_THROW(ReadFile(folder.path), fs::filesystem_error);
}

TEST(PreferencesTest, ValuesOutliveTheRun) {
  const TemporaryFolder folder;
  const fs::path file = folder.path / "preferences.json";
  {
    Preferences preferences(file);
    preferences.Set("count", 0);
    preferences.Set("name", "Zoë \"Z\"");
    preferences.Set("old", 1);
    preferences.Save();
    // No Save follows, so this change reaches the disk through the destructor.
    preferences.Delete("old");
  }
  const Preferences preferences(file);
  EXPECT_TRUE(preferences.Has("count"));
  EXPECT_FALSE(preferences.Has("old"));
  EXPECT_EQ(preferences.Get<std::string>("name"), "Zoë \"Z\"");
  // A value of another type counts as absent and gives the default.
  EXPECT_EQ(preferences.Get<int>("name", 7), 7);
}

TEST(PreferencesTest, AWorkerSavesEachChangeButNeverOverANewerOne) {
  const TemporaryFolder folder;
  const fs::path file = folder.path / "preferences.json";
  Preferences preferences(file);
  Loop loop;
  // In each round a worker is given an odd count and Save then writes the next even one. A worker
  // that comes late must not put the older count back, so the file ends at 20.
  for (int count = 1; count < 20; count += 2) {
    preferences.Set("count", count);
    preferences.SaveChanges(loop);
    preferences.Set("count", count + 1);
    preferences.Save();  // the worker may not have begun
  }
  preferences.Set("last", 1);
  preferences.SaveChanges(loop);
  for (int i = 0; i < 10'000 && !Preferences(file).Has("last"); ++i) loop.RunFrame(0.01);
  EXPECT_TRUE(Preferences(file).Has("last"));
  EXPECT_EQ(Preferences(file).Get<int>("count"), 20);
}

TEST(PreferencesTest, AFullDiskLosesNothing) {
  const TemporaryFolder folder;
  const fs::path file = folder.path / "preferences.json";
  fs::create_directory(folder.path / "preferences.tmp");  // nothing can be written
  Preferences preferences(file);
  Loop loop;
  // The worker's failure is known only from the console line, so the loop below runs frames until
  // one arrives.
  std::string failure;
  const Connection console =
      Console::Written().Subscribe([&](const ConsoleLine& line) { failure = line.text; });
  preferences.Set("count", 1);
  preferences.SaveChanges(loop);
  while (failure.empty()) loop.RunFrame(0.01);  // a worker writes it
  EXPECT_FALSE(fs::exists(file));
  fs::remove(folder.path / "preferences.tmp");
  preferences.SaveChanges(loop);  // waits for another change
  EXPECT_FALSE(fs::exists(file));
  // Save writes although nothing has changed since the failed attempt, so the value is not taken
  // for saved.
  preferences.Save();
  EXPECT_EQ(Preferences(file).Get<int>("count"), 1);
}

TEST(PreferencesTest, AStrangeValueCostsNoOther) {
  const TemporaryFolder folder;
  const fs::path file = folder.path / "preferences.json";
  WriteFileSafely(file, R"({"count": 5, "name": null, "list": [1]})");
  EXPECT_EQ(Preferences(file).Get<int>("count"), 5);
}

TEST(PreferencesTest, AnUnreadableFileIsSetAside) {
  const TemporaryFolder folder;
  const fs::path file = folder.path / "preferences.json";
  WriteFileSafely(file, R"({"count": 5, "name": )");
  // The temporary object dies at the end of the statement and saves. The damaged file must have
  // been moved aside by then, or its content would be lost.
  Preferences(file).Set("count", 1);
  EXPECT_EQ(Preferences(file).Get<int>("count"), 1);

  WriteFileSafely(file, "damaged again");
  EXPECT_FALSE(Preferences(file).Has("count"));
  EXPECT_EQ(ReadFile(folder.path / "preferences.json.unreadable"), R"({"count": 5, "name": )");
  // A second damaged file gets a number instead of replacing the first.
  EXPECT_EQ(ReadFile(folder.path / "preferences.json.unreadable.2"), "damaged again");
}

TEST(PreferencesTest, APassingReadErrorLosesNothing) {
  const TemporaryFolder folder;
  const fs::path file = folder.path / "preferences.json";
  Preferences(file).Set("count", 5);
  {
    const UnreadableFile error(file);
    // The old values could not be read, so saving now would leave a file with nothing but this
    // count. The change is given up and the 5 stays.
    Preferences(file).Set("count", 1);
  }
  EXPECT_EQ(Preferences(file).Get<int>("count"), 5);
}

}  // namespace
}  // namespace Engine
