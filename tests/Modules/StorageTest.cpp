/*
 * Puts a file storage and its saved records through full disks, killed writers, damaged files and
 * unreadable ones, and checks which level a later start finds. A restart is played by opening a
 * new FileStorage on the same folder and preferences, so whatever survives has to come from those
 * two. FailingFiles stands between the storage and the disk and breaks a chosen operation. Level 1
 * is the default of Progress and therefore means that nothing was found, while the other numbers
 * tell which copy was read.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>
#include <thread>

#include "Engine/Core/Console.h"
#include "Engine/Core/Files.h"
#include "Modules/Storage/FileStorage.h"
#include "Modules/Storage/SavedRecord.h"
#include "Support/TemporaryFolder.h"
#include "Support/UnreadableFile.h"

namespace Velmora {
namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;

struct Progress {
  int level = 1;
  RECORD_FIELDS(level)
};

// Fails at one step: with half a text written, or with nothing done. A killed writer does nothing afterwards
// either.
class FailingFiles : public Engine::Files {
 public:
  // The step counts writes, moves and deletes together, starting from 1: step 3 lets two
  // operations through and fails the third. With isKilled set, everything after that fails too;
  // without it, later operations work again.
  FailingFiles(int step, bool isKilled) : _step(step), _isKilled(isKilled) {}

  void Write(const fs::path& file, std::string_view text) override {
    if (IsFailing()) {
      // Only the failing step itself leaves half a text behind. Once _step is below zero the
      // writer counts as dead, so its writes must not touch the disk.
      if (_step == 0) Files::Write(file, text.substr(0, text.size() / 2));
      Fail(file);
    }
    Files::Write(file, text);
  }
  void Move(const fs::path& from, const fs::path& to) override {
    if (IsFailing()) Fail(from);
    Files::Move(from, to);
  }
  void Delete(const fs::path& file) override {
    if (IsFailing()) Fail(file);
    Files::Delete(file);
  }

  // The count reaches zero exactly when the chosen step fails. A positive rest means the work
  // needed fewer operations than the step, which is how the loops over steps know when to stop.
  bool HasFailed() const { return _step <= 0; }

 private:
  // Counts the operation as well as judging it, so it must be called once per operation. From step
  // 2 the results are false, true, and then true for a killed writer or false for one that
  // recovers.
  bool IsFailing() {
    --_step;
    return _step == 0 || (_step < 0 && _isKilled);
  }
  [[noreturn]] static void Fail(const fs::path& file) {
    throw fs::filesystem_error("no space", file, std::make_error_code(std::errc::no_space_on_device));
  }

  int _step;
  bool _isKilled;
};

class StorageTest : public testing::Test {
 protected:
  // The storage takes over the files object. A test that wants to ask it something later must keep
  // a reference and use it while the storage lives.
  std::unique_ptr<FileStorage> Open(
      std::unique_ptr<Engine::Files> files = std::make_unique<Engine::Files>()) {
    return std::make_unique<FileStorage>(loop, preferences, folder.path, std::move(files));
  }
  // Opens a storage of its own and closes it again on return. Gives 1 when no copy of the record
  // can be used.
  int LevelAfterRestart(const std::string& key = "user_data.sav") {
    const auto storage = Open();
    SavedRecord<Progress> record(*storage, key);
    record.Load();
    return record->level;
  }
  // Loads before it saves, because a record that was not loaded is refused by Save. There is no
  // Flush: closing the storage at the end of the method has to bring the text to the disk.
  void SaveLevel(int level) {
    const auto storage = Open();
    SavedRecord<Progress> record(*storage, "user_data.sav");
    record.Load();
    record->level = level;
    record.Save();
  }
  void EmptyTheFolder() {
    for (const auto& entry : fs::directory_iterator(folder.path)) fs::remove_all(entry);
  }
  void Store(const std::string& name, std::string_view text) { Engine::WriteFile(folder.path / name, text); }

  TemporaryFolder folder;
  Engine::Loop loop;
  Engine::Preferences preferences;
  std::string log;
  // Declared after the log, so that it is destroyed first and no console line reaches a string
  // that is gone.
  Engine::Connection listening = Engine::Console::Written().Subscribe(
      [this](const Engine::ConsoleLine& line) { log += line.text + "\n"; });
};

TEST_F(StorageTest, WhereverAWriteEndsTheOldOrTheNewRecordIsThere) {
  // What earlier runs can leave behind: nothing, a record alone, a record with an older backup and
  // half a temporary file, a backup alone, and a backup beside an empty or a cut record. Wherever
  // there is a file, 7 is the level to be found.
  const std::vector<std::map<std::string, std::string>> disks = {
      {},
      {{"user_data.sav", R"({"level":7})"}},
      {{"user_data.sav", R"({"level":7})"},
       {"user_data.bak", R"({"level":6})"},
       {"user_data.tmp", R"({"lev)"}},
      {{"user_data.bak", R"({"level":7})"}},
      {{"user_data.sav", ""}, {"user_data.bak", R"({"level":7})"}},
      {{"user_data.sav", R"({"level":)"}, {"user_data.bak", R"({"level":7})"}},
  };
  for (const bool isKilled : {true, false}) {
    for (const auto& disk : disks) {
      const int old = disk.empty() ? 1 : 7;
      for (int step = 1; step < 6; ++step) {
        SCOPED_TRACE(testing::Message() << "step " << step << " on " << testing::PrintToString(disk));
        EmptyTheFolder();
        for (const auto& [name, text] : disk) Store(name, text);
        {
          const auto storage = Open(std::make_unique<FailingFiles>(step, isKilled));
          SavedRecord<Progress> record(*storage, "user_data.sav");
          record.Load();
          EXPECT_EQ(record->level, old);
          record->level = 8;
          record.Save();
        }
        // A writer that fails once and lives on must get 8 to the disk in the end. A killed one
        // may leave the old level or 8 at steps 1 to 4, but at step 5 the new record must already
        // be the one that is found.
        EXPECT_THAT(LevelAfterRestart(), testing::AnyOf(isKilled && step < 5 ? old : 8, 8));
        // Another save must work on top of whatever the broken one left in the folder.
        SaveLevel(9);
        EXPECT_EQ(LevelAfterRestart(), 9);
      }
    }
  }
}

TEST_F(StorageTest, WhereverASaveOfThreeRecordsIsKilledAllAreOldOrAllAreNew) {
  const std::array<std::string, 3> keys{"ads_data.sav", "special_offer_data.sav", "user_data.sav"};
  // Both return whether the kill has happened.
  const auto save = [&](int level, int killedAt) {
    auto files = std::make_unique<FailingFiles>(killedAt, true);
    // Points into the object that the storage owns from the next line on, so it is read before the
    // storage is closed.
    const FailingFiles& disk = *files;
    const auto storage = Open(std::move(files));
    for (const auto& key : keys)
      storage->Write(key, [=](std::string& text) { text = ToJson(Progress{level}); });
    storage->Flush();
    return disk.HasFailed();
  };
  // Plays the next start, which may find a half finished save. Reading one key is enough here,
  // although the save covered three.
  const auto start = [&](int killedAt) {
    auto files = std::make_unique<FailingFiles>(killedAt, true);
    const FailingFiles& disk = *files;
    const auto storage = Open(std::move(files));
    storage->Read(keys[0], [](const std::string&) { return true; });
    return disk.HasFailed();
  };
  for (const int old : {1, 7}) {  // without files, and with
    // Gathers the levels seen over all the steps. The set is sorted, so finding exactly old and 8
    // proves that kills came both before and after the point where the save counts as done.
    std::set<int> outcomes;
    bool isSaveKilled = true;
    // Goes on until a save gets through with its step never reached, so the test need not know how
    // many operations a save takes. The inner loop does the same for the start.
    for (int step = 1; isSaveKilled; ++step) {
      // The start that finishes the save is killed at every step too.
      bool isStartKilled = true;
      for (int startStep = 1; isStartKilled; ++startStep) {
        SCOPED_TRACE(testing::Message() << "save killed at " << step << ", start at " << startStep);
        EmptyTheFolder();
        for (const auto& key : keys) {
          if (old > 1) Store(key, ToJson(Progress{old}));
        }
        isSaveKilled = save(8, step);
        isStartKilled = start(startStep);
        const int level = LevelAfterRestart(keys[2]);
        EXPECT_EQ(LevelAfterRestart(keys[1]), level);
        EXPECT_EQ(LevelAfterRestart(keys[0]), level);
        // A save that was not killed has no excuse: the new level must be there.
        EXPECT_TRUE(isSaveKilled || level == 8);
        outcomes.insert(level);
      }
    }
    EXPECT_THAT(outcomes, testing::ElementsAre(old, 8));
  }
}

TEST_F(StorageTest, ADamagedCommitMarkerDoesNoHarm) {
  Store("user_data.sav", R"({"level":7})");
  Store("inner/other.tmp", "text");
  // The marker holds an empty line, a parent folder, a name without a file, a path into a
  // subfolder, and a record that has no temporary file. None of them may move or delete anything,
  // and the marker itself must go.
  Store("save.commit", "\n..\ngarbage\ninner/other.sav\nuser_data.sav\n");
  EXPECT_EQ(LevelAfterRestart(), 7);
  EXPECT_TRUE(fs::exists(folder.path / "inner/other.tmp"));
  EXPECT_FALSE(fs::exists(folder.path / "save.commit"));
}

TEST_F(StorageTest, AFrameWritesOnceAndAWorkerDoesIt) {
  const auto storage = Open();
  SavedRecord<Progress> record(*storage, "user_data.sav");
  record.Load();
  int texts = 0;
  // Two writes of one key in a frame need one text, so only one of these two counts up and texts
  // ends at 1.
  storage->Write("ads_data.sav", [&](std::string& text) { text = std::to_string(++texts); });
  storage->Write("ads_data.sav", [&](std::string& text) { text = std::to_string(++texts); });
  record.Save();
  record->level = 3;
  record.Save();
  // Changed after the last Save and still written, because the text is made when the frame runs
  // and not when Save is called.
  record->level = 4;
  EXPECT_FALSE(fs::exists(folder.path / "user_data.sav"));
  loop.RunFrame(Engine::Loop::FrameTime);
  EXPECT_EQ(texts, 1);
  // Comes after the text was made, so the file must still say 4 even if the worker has not written
  // it yet. Level 5 needs a Save of its own.
  record->level = 5;
  while (!fs::exists(folder.path / "user_data.sav")) loop.RunFrame(Engine::Loop::FrameTime);
  EXPECT_EQ(Engine::ReadFile(folder.path / "user_data.sav"), R"({"level":4})");
  record.Save();
  storage->Flush();
  EXPECT_EQ(Engine::ReadFile(folder.path / "user_data.sav"), R"({"level":5})");
}

TEST_F(StorageTest, WhatCannotBeReadIsKeptAside) {
  Store("user_data.sav", "\x01garbage");
  // A directory under the backup's name cannot be read as a backup, so the default level is all
  // that remains.
  fs::create_directory(folder.path / "user_data.bak");
  EXPECT_EQ(LevelAfterRestart(), 1);
  EXPECT_THAT(log, HasSubstr("user_data.sav' is set aside"));
  EXPECT_EQ(Engine::ReadFile(folder.path / "user_data.sav.unreadable"), "\x01garbage");

  // A second damaged file gets the next free name. The first copy must not be overwritten, as it
  // may hold the only trace of the player's record.
  Store("user_data.sav", "damaged again");
  EXPECT_EQ(LevelAfterRestart(), 1);
  EXPECT_EQ(Engine::ReadFile(folder.path / "user_data.sav.unreadable"), "\x01garbage");
  EXPECT_EQ(Engine::ReadFile(folder.path / "user_data.sav.unreadable.2"), "damaged again");
}

TEST_F(StorageTest, ARecordWithNoneOfItsKeysGivesWayToTheBackup) {
  // Both texts are valid JSON but lack the key level. Taken as they are, they would give the
  // default level 1 and hide the 7 in the backup.
  for (const char* text : {"{}", R"({"other":3})"}) {
    Store("user_data.sav", text);
    Store("user_data.bak", R"({"level":7})");
    EXPECT_EQ(LevelAfterRestart(), 7) << text;
  }
}

TEST_F(StorageTest, APassingReadErrorLosesNothing) {
  Store("user_data.sav", R"({"level":7})");
  Store("user_data.bak", R"({"level":6})");
  preferences.Set("UserData", R"({"level":3})");
  {
    const UnreadableFile error(folder.path / "user_data.sav");
    EXPECT_EQ(LevelAfterRestart(), 6);
    const UnreadableFile backupError(folder.path / "user_data.bak");
    // With both files unreadable the answer is the default 1 and not the 3 from the preferences,
    // which is older than the files. The save of 2 that follows must not replace records that are
    // merely out of reach for now.
    EXPECT_EQ(LevelAfterRestart(), 1);
    SaveLevel(2);
  }
  // The errors ended with the block, and both files are as they were before it.
  EXPECT_EQ(LevelAfterRestart(), 7);
  EXPECT_EQ(Engine::ReadFile(folder.path / "user_data.bak"), R"({"level":6})");
}

TEST_F(StorageTest, ADirectoryInTheWayIsMovedAside) {
  for (const std::string name : {"user_data.sav", "user_data.bak", "user_data.tmp"}) {
    EmptyTheFolder();
    // A file and a directory cannot share a name, so the old record is left out when the directory
    // takes its place.
    if (name != "user_data.sav") Store("user_data.sav", R"({"level":7})");
    Store(name + "/letter.txt", "keep me");
    SaveLevel(8);
    EXPECT_EQ(LevelAfterRestart(), 8) << name;
    EXPECT_EQ(Engine::ReadFile(folder.path / (name + ".unreadable") / "letter.txt"), "keep me") << name;
  }
}

TEST_F(StorageTest, ALoadAfterASaveInTheSameFrameFindsWhatWasSaved) {
  for (const bool isDiskFull : {false, true}) {
    Store("user_data.sav", R"({"level":7})");
    const auto storage =
        Open(isDiskFull ? std::make_unique<FailingFiles>(1, true) : std::make_unique<Engine::Files>());
    SavedRecord<Progress> record(*storage, "user_data.sav");
    record.Load();
    record->level = 8;
    record.Save();
    // No frame has run since the Save, so the disk alone would give 7. The load has to see the
    // text that is still waiting.
    record.Load();
    EXPECT_EQ(record->level, 8);
    // The first storage is still open here, so an 8 must have been written by the load and not on
    // closing. With the full disk the old 7 has to survive the failed write.
    EXPECT_EQ(LevelAfterRestart(), isDiskFull ? 7 : 8);
  }
}

TEST_F(StorageTest, ARecordThatIsNotLoadedIsNotSaved) {
  Store("user_data.sav", R"({"level":7})");
  // The temporary storage lives until the end of this statement, so it is closed before the level
  // is read. Had the save gone through, the default 1 would have replaced the 7.
  SavedRecord<Progress>(*Open(), "user_data.sav").Save();
  EXPECT_THAT(log, HasSubstr("user_data.sav is not loaded"));
  EXPECT_EQ(LevelAfterRestart(), 7);
}

TEST_F(StorageTest, AFailedSaveIsTriedAgainWithoutAnotherChange) {
  // Only the first write fails. Nothing is written to the storage again after the Flush, so the
  // text can reach the disk only if the storage keeps it and tries again in a later frame.
  const auto storage = Open(std::make_unique<FailingFiles>(1, false));
  storage->Write("ads_data.sav", [](std::string& text) { text = "paid"; });
  storage->Flush();
  // The limit of 2000 frames ends the test with a failure instead of a hang if no retry comes.
  for (int frame = 0; frame < 2000 && !fs::exists(folder.path / "ads_data.sav"); ++frame) {
    loop.RunFrame(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));  // a worker writes
  }
  EXPECT_EQ(Engine::ReadFile(folder.path / "ads_data.sav"), "paid");
}

TEST_F(StorageTest, AClearedRecordStaysCleared) {
  Store("user_data.sav", "{");
  Store("user_data.sav.unreadable", "an earlier copy");
  Store("user_data.bak", R"({"level":2})");
  preferences.Set("UserData", R"({"level":5})");
  {
    const auto storage = Open();
    SavedRecord<Progress> record(*storage, "user_data.sav");
    record.Load();
    // Leaves a write waiting, which the Clear must drop. The save of level 6 after it must not
    // bring the file back either.
    record.Save();
    record.Clear();
    EXPECT_EQ(record->level, 1);
    record->level = 6;
    record.Save();
  }
  // The damaged file, its earlier copy and the backup are gone, and closing the storage wrote
  // nothing new. The level 1 below shows that the 5 in the preferences went with them.
  EXPECT_TRUE(fs::is_empty(folder.path));
  EXPECT_EQ(LevelAfterRestart(), 1);
}

TEST_F(StorageTest, ARecordMovesOutOfThePreferencesWhenItsFileIsSafe) {
  preferences.Set("UserData", R"({"level":5})");
  {
    // The record is still handed to the reader when its file cannot be written, but the
    // preferences keep their copy, as it is the only one.
    const auto full = Open(std::make_unique<FailingFiles>(1, true));
    EXPECT_TRUE(
        full->Read("user_data.sav", [](const std::string& text) { return text == R"({"level":5})"; }));
    EXPECT_THAT(log, HasSubstr("Failed to write file '" + (folder.path / "user_data.sav").string() + "': "));
  }
  EXPECT_TRUE(preferences.Has("UserData"));
  EXPECT_EQ(LevelAfterRestart(), 5);
  // The previous start had a working disk and wrote the file, so the old copy could go. The last
  // level can therefore only come from the file.
  EXPECT_FALSE(preferences.Has("UserData"));
  EXPECT_EQ(LevelAfterRestart(), 5);
}

TEST_F(StorageTest, AKeyIsAFileNameWithAnExtension) {
  const auto storage = Open();
  // The key is checked before anything is read, so the empty reader is not called.
  EXPECT_THAT([&] { storage->Read("UserData", {}); },
              testing::ThrowsMessage<std::invalid_argument>("File name must have an extension, UserData."));
  EXPECT_THAT([&] { storage->Read("", {}); },
              testing::ThrowsMessage<std::invalid_argument>("File name cannot be null or empty."));
}

}  // namespace
}  // namespace Velmora
