/*
 * Gathers changes by key and saves them together at the end of the frame, on a worker thread.
 * Write stores just a callback; HandOver runs the callbacks to fill the writer's texts, and
 * WriteAll brings these to the disk. Flush does the same at once on the calling thread. Report
 * plans a retry after a failure. Read also moves a text from the preferences into a file when no
 * file was accepted.
 */
#include "Modules/Storage/FileStorage.h"

#include <utility>

#include "Engine/Core/Console.h"
#include "Modules/Storage/FolderWriter.h"

namespace Velmora {

using Engine::ConsoleLevel;
namespace Console = Engine::Console;

namespace {

// The first and second failure in a row are retried after 2 seconds, the third and later ones
// after 30.
constexpr int AttemptsBeforeNotice = 3;
constexpr double RetryDelay = 2, RetryDelayAfterNotice = 30;  // seconds

// Where an earlier version kept the text among the preferences, or nothing.
std::string OldKey(const std::string& key) {
  if (key == StoragePaths::FileUserStorageKey) return StoragePaths::PrefsUserStorageKey;
  if (key == StoragePaths::FileDeviceDataStorageKey) return StoragePaths::PrefsDeviceDataStorageKey;
  if (key == StoragePaths::FileContentProviderSaveKey) return StoragePaths::PrefsContentProviderSaveKey;
  return {};
}

}  // namespace

FileStorage::FileStorage(Engine::Loop& loop, Engine::Preferences& preferences, std::filesystem::path folder,
                         std::unique_ptr<Engine::Files> files)
    : _loop(loop),
      _preferences(preferences),
      _writer(std::make_shared<FolderWriter>(std::move(folder), std::move(files))),
      _endOfFrame(loop.During(Engine::Phase::EndOfFrame).Subscribe([this] { OnEndOfFrame(); })) {}

bool FileStorage::Read(const std::string& key, const std::function<bool(const std::string&)>& accept) {
  // Only then, since a flush in mid-frame separates records that would have been saved together.
  if (_changed.contains(key)) Flush();
  const auto [isRead, hasIoError] = _writer->Load(key, accept);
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
  if (hasIoError) return false;  // the file may be newer than the preference
  const auto text = _preferences.Get<std::string>(oldKey);
  if (text.empty()) {
    Console::Write(ConsoleLevel::Message,
                   migration + "old storage doesn't have a savefile, newKey=" + key + ", oldKey=" + oldKey);
    return false;
  }
  if (!accept(text)) return false;
  Write(key, [&](std::string& newText) { newText = text; });
  // Runs the callback at once, while the local text it refers to still exists.
  Flush();
  // The preference is deleted only once the file is readable: on a full disk it is the only copy.
  if (_writer->IsWritten(key)) _preferences.Delete(oldKey);
  return true;
}

// A second write of a key before the hand-over replaces the first. The callback runs later, so
// whatever it captures must live until then.
void FileStorage::Write(const std::string& key, std::function<void(std::string&)> newValue) {
  _writer->CheckKey(key);
  _changed[key] = std::move(newValue);
}

void FileStorage::Delete(const std::string& key) {
  // A change still waiting would otherwise create the file again at the end of the frame.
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

void FileStorage::OnEndOfFrame() {
  // Changes made while a worker is writing are written when it has finished.
  if (!_work.IsIdle()) return;
  // A retry needs no new change: the writer still holds the texts that failed.
  const bool isRetryDue = _retryTime && *_retryTime <= _loop.RealTime().Now();
  if (_changed.empty() && !isRetryDue) return;
  _retryTime.reset();
  _work.Start(WriteOnWorker());
}

void FileStorage::HandOver() {
  // The map is emptied before the callbacks run, so one that calls Write does not alter the map
  // being walked.
  for (const auto& [key, newValue] : std::exchange(_changed, {})) _writer->Put(key, newValue);
}

Engine::Task<> FileStorage::WriteOnWorker() {
  HandOver();
  // The lambda shares ownership of the writer, so the worker can finish even if this storage is
  // destroyed meanwhile.
  Report(co_await _loop.OnWorker([writer = _writer] { return writer->WriteAll(); }));
}

void FileStorage::Report(const std::vector<std::string>& failures) {
  for (const std::string& failure : failures) Console::Write(ConsoleLevel::Error, failure);
  // Capped at 3, so the notice is raised again on each later failure until a write succeeds.
  _failedAttempts = failures.empty() ? 0 : std::min(_failedAttempts + 1, AttemptsBeforeNotice);
  if (_failedAttempts == 0) return;
  const bool keepsFailing = _failedAttempts == AttemptsBeforeNotice;
  _retryTime = _loop.RealTime().Now() + (keepsFailing ? RetryDelayAfterNotice : RetryDelay);
  if (keepsFailing) SavingKeepsFailing();
}

}  // namespace Velmora
