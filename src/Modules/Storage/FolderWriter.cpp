/*
 * Writes texts to the data folder so that files saved together also change together. Put stores a
 * text, WriteAll commits those not yet written, and a marker file lists the keys of a commit that
 * must be completed. FinishCommit does that, also on the first load after a crash. The methods
 * called from outside lock the mutex around the texts, whereas Commit and FinishCommit rely on
 * their caller's lock.
 */
#include "Modules/Storage/FolderWriter.h"

#include <sstream>

#include "Engine/Core/Console.h"
#include "Engine/Core/Files.h"

namespace Velmora {

namespace fs = std::filesystem;

FolderWriter::FolderWriter(fs::path folder, std::unique_ptr<Engine::Files> files)
    : _folder(std::move(folder)), _markerPath(_folder / "save.commit"), _files(std::move(files)) {}

FilePersistenceHandler::LoadResult FolderWriter::Load(const std::string& key,
                                                      const std::function<bool(const std::string&)>& accept) {
  const std::lock_guard lock(_mutex);
  FilePersistenceHandler file = File(key);
  if (const auto text = _texts.find(key); text != _texts.end() && !text->second.isWritten) {
    // A text not yet on the disk is newer than the files, so they are not tried even if it is
    // refused.
    return {.isAccepted = accept(text->second.value)};
  }
  bool isCommitUnfinished = false;
  try {
    FinishCommit();
  } catch (const fs::filesystem_error&) {
    Engine::Console::WriteException("Failed to finish an interrupted save", std::current_exception());
    isCommitUnfinished = true;
  }
  auto result = file.TryLoad(accept);
  result.hasIoError |= isCommitUnfinished;
  // WriteAll refuses this key from now on, so that a newer text that could not be read is not
  // overwritten.
  if (result.hasIoError) _unreadKeys.insert(key);
  return result;
}

void FolderWriter::Put(const std::string& key, const std::function<void(std::string&)>& newValue) {
  const std::lock_guard lock(_mutex);
  Text& text = _texts[key];
  text.value.clear();
  newValue(text.value);
  text.isWritten = false;
}

bool FolderWriter::IsWritten(const std::string& key) {
  const std::lock_guard lock(_mutex);
  return _texts.contains(key) && _texts[key].isWritten;
}

std::vector<std::string> FolderWriter::WriteAll() {
  const std::lock_guard lock(_mutex);
  std::vector<std::string> keys, failures;
  const auto fail = [&](const std::string& key, const std::string& reason) {
    failures.push_back("Failed to write file '" + (_folder / key).string() + "': " + reason);
  };
  for (const auto& [key, text] : _texts) {
    if (text.isWritten) continue;
    _unreadKeys.contains(key) ? fail(key, "it could not be read in this run") : keys.push_back(key);
  }
  if (keys.empty()) return failures;
  try {
    // If this throws, the whole batch stays marked as unwritten and the next WriteAll tries it
    // again.
    Commit(keys);
    for (const std::string& key : keys) _texts[key].isWritten = true;
  } catch (const std::exception& failure) {
    for (const std::string& key : keys) fail(key, failure.what());
  }
  return failures;
}

void FolderWriter::Delete(const std::string& key) {
  const std::lock_guard lock(_mutex);
  _texts.erase(key);
  File(key).Clear();
}

void FolderWriter::Commit(const std::vector<std::string>& keys) {
  // First, or else an earlier marker would commit temporary files that are only half written.
  FinishCommit();
  std::string list;
  for (const std::string& key : keys) {
    File(key).WriteTemporary(_texts[key].value);
    list += key + '\n';
  }
  // A single file needs no marker, as there is no second one it could disagree with.
  if (keys.size() == 1) return File(keys.front()).ReplaceWithTemporary();

  const fs::path draft = _markerPath.string() + ".tmp";
  _files->MakeRoomFor(draft);
  _files->MakeRoomFor(_markerPath);
  _files->Write(draft, list);
  Engine::SyncFolder(_folder);
  // The commit counts from this move on: a crash before it leaves the old texts, one after it is
  // completed by FinishCommit.
  _files->Move(draft, _markerPath);
  FinishCommit();
}

// The folder is synced between the steps, since a power cut must not change their order on the disk.
void FolderWriter::FinishCommit() {
  if (!fs::is_regular_file(_markerPath)) return;
  std::istringstream list(Engine::ReadFile(_markerPath).value_or(""));
  Engine::SyncFolder(_folder);
  for (std::string line; std::getline(list, line);) {
    // A damaged marker must not reach outside the folder, nor stop all saving.
    const fs::path key = fs::path(line).filename();
    // May run again for a key after a crash: without its temporary file the replacement does
    // nothing. A line such as ../a.sav is reduced to a.sav.
    if (key.has_extension()) File(key).ReplaceWithTemporary();
  }
  Engine::SyncFolder(_folder);
  // Last, because without the marker the remaining temporary files would never be moved into
  // place.
  _files->Delete(_markerPath);
  Engine::SyncFolder(_folder);
}

}  // namespace Velmora
