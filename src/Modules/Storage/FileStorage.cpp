#include "Modules/Storage/FileStorage.h"

#include <mutex>
#include <utility>
#include <vector>

#include "Engine/Core/Console.h"

namespace Velmora {

using Engine::ConsoleLevel;
namespace Console = Engine::Console;

// The texts on their way to the disk, and whoever takes them there: a worker as a rule, the main thread when
// it can't wait for one.
class FileStorage::Writer {
 public:
  Writer(std::filesystem::path folder, std::unique_ptr<Files> files)
      : _folder(std::move(folder)), _files(std::move(files)) {}

  FilePersistenceHandler File(const std::string& key) { return {*_files, _folder, key}; }

  void Put(const std::string& key, const std::function<void(std::string&)>& newValue) {
    const std::lock_guard lock(_mutex);
    Text& text = _texts[key];
    text.value.clear();
    newValue(text.value);
    text.isWritten = false;
  }

  // Returns what went wrong; that is tried again the next time.
  std::vector<std::string> WriteAll() {
    const std::lock_guard lock(_mutex);
    std::vector<std::string> failures;
    for (auto& [key, text] : _texts) {
      if (text.isWritten) continue;
      try {
        File(key).Save(text.value);
        text.isWritten = true;
      } catch (const std::exception& failure) {
        failures.push_back("Failed to write file '" + (_folder / key).string() + "': " + failure.what());
      }
    }
    return failures;
  }

  void Delete(const std::string& key) {
    const std::lock_guard lock(_mutex);
    _texts.erase(key);
    File(key).Clear();
  }

 private:
  // Kept when it is written, for the room that it takes.
  struct Text {
    std::string value;
    bool isWritten = false;
  };

  std::filesystem::path _folder;
  std::unique_ptr<Files> _files;
  std::mutex _mutex;  // held for as long as a file is being written
  std::map<std::string, Text> _texts;
};

namespace {

void Report(const std::vector<std::string>& failures) {
  for (const std::string& failure : failures) Console::Write(ConsoleLevel::Error, failure);
}

// Where an earlier version kept the text among the preferences, or nothing.
std::string OldKey(const std::string& key) {
  if (key == StoragePaths::FileUserStorageKey) return StoragePaths::PrefsUserStorageKey;
  if (key == StoragePaths::FileDeviceDataStorageKey) return StoragePaths::PrefsDeviceDataStorageKey;
  if (key == StoragePaths::FileContentProviderSaveKey) return StoragePaths::PrefsContentProviderSaveKey;
  return {};
}

}  // namespace

FileStorage::FileStorage(Engine::Loop& loop, Engine::Preferences& preferences, std::filesystem::path folder,
                         std::unique_ptr<Files> files)
    : _loop(loop),
      _preferences(preferences),
      _writer(std::make_shared<Writer>(std::move(folder), std::move(files))),
      _endOfFrame(loop.During(Engine::Phase::EndOfFrame).Subscribe([this] {
        // What changes while a worker writes is written after it.
        if (!_changed.empty() && _work.IsIdle()) _work.Start(WriteOnWorker());
      })) {}

bool FileStorage::Read(const std::string& key, const std::function<bool(const std::string&)>& accept) {
  Flush();
  const bool isRead = _writer->File(key).TryLoad(accept);
  const std::string oldKey = OldKey(key);
  if (oldKey.empty()) {
    Console::Write(ConsoleLevel::Warning, "Migrator can't find path for " + key);
    return isRead;
  }
  const std::string migration = "StorageMigratorBetweenStorages migration abort, ";
  if (isRead) {
    Console::Write(ConsoleLevel::Message, migration + "new storage has a savefile, newKey=" + key);
    return true;
  }
  const auto text = _preferences.Get<std::string>(oldKey);
  if (text.empty()) {
    Console::Write(ConsoleLevel::Message,
                   migration + "old storage doesn't have a savefile, newKey=" + key + ", oldKey=" + oldKey);
    return false;
  }
  if (!accept(text)) return false;
  Write(key, [&](std::string& newText) { newText = text; });
  Flush();
  // On a full disk the preference is all that the player has.
  if (_writer->File(key).TryLoad([&](const std::string& written) { return written == text; })) {
    _preferences.Delete(oldKey);
  }
  return true;
}

void FileStorage::Write(const std::string& key, std::function<void(std::string&)> newValue) {
  _changed[key] = std::move(newValue);
}

void FileStorage::Delete(const std::string& key) {
  _changed.erase(key);
  _preferences.Delete(OldKey(key));
  try {
    _writer->Delete(key);
  } catch (const std::filesystem::filesystem_error&) {
    Console::WriteException("Failed to delete a file", std::current_exception());
  }
}

void FileStorage::Flush() {
  HandOver();
  Report(_writer->WriteAll());
}

void FileStorage::HandOver() {
  for (const auto& [key, newValue] : std::exchange(_changed, {})) _writer->Put(key, newValue);
}

Engine::Task<> FileStorage::WriteOnWorker() {
  HandOver();
  Report(co_await _loop.OnWorker([writer = _writer] { return writer->WriteAll(); }));
}

}  // namespace Velmora
