/*
 * Keeps one text in up to three files, so that a crash during a save leaves a whole copy. A save
 * is WriteTemporary, then ReplaceWithTemporary, which turns the current file into the backup and
 * the temporary file into the current one. TryLoad goes from the current file to the backup and
 * lets the caller judge each text.
 */
#include "Modules/Storage/FilePersistenceHandler.h"

#include <stdexcept>

#include "Engine/Core/Console.h"

namespace Velmora {

using Engine::ConsoleLevel;
namespace Console = Engine::Console;
namespace fs = std::filesystem;

namespace {

// False for a missing file too, since file_size then reports through the error code instead of
// throwing.
bool HasText(const fs::path& file) {
  std::error_code missing;
  const auto size = fs::file_size(file, missing);
  return !missing && size > 0;
}

}  // namespace

FilePersistenceHandler::FilePersistenceHandler(Engine::Files& files, const fs::path& folder,
                                               const std::string& key)
    : _files(files), _path(folder / key), _backupPath(_path), _tempPath(_path) {
  if (key.empty()) throw std::invalid_argument("File name cannot be null or empty.");
  if (!_path.has_extension()) throw std::invalid_argument("File name must have an extension, " + key + ".");
  // For the key user_data.sav these are user_data.bak and user_data.tmp, so keys in one folder
  // must differ before the extension.
  _backupPath.replace_extension(".bak");
  _tempPath.replace_extension(".tmp");
}

FilePersistenceHandler::LoadResult FilePersistenceHandler::TryLoad(
    const std::function<bool(const std::string&)>& accept) {
  LoadResult result;
  for (const fs::path& file : {_path, _backupPath}) {
    if (Engine::IsDirectory(file)) continue;
    try {
      const auto text = Engine::ReadFile(file);
      if (!text) continue;
      if (text->empty()) {
        Console::Write(ConsoleLevel::Warning, "File '" + file.string() + "' is empty.");
      } else if (accept(*text)) {
        result.isAccepted = true;
        break;
      } else if (!result.hasIoError) {
        // A refused backup gets here only if the main file did not fail to read; otherwise it
        // stays in place.
        SetAside(file);
      }
    } catch (const fs::filesystem_error& failure) {
      Console::Write(ConsoleLevel::Error, "Failed to read file '" + file.string() + "': " + failure.what());
      result.hasIoError = true;
    }
  }
  return result;
}

void FilePersistenceHandler::WriteTemporary(std::string_view data) {
  MakeRoom();
  _files.Write(_tempPath, data);
}

// Can be repeated after a crash between the two moves: the current file is then missing, so the
// backup stays and the temporary file still takes its place.
void FilePersistenceHandler::ReplaceWithTemporary() {
  if (!fs::is_regular_file(_tempPath)) return;
  MakeRoom();
  // An empty file, as left by a power loss, must not replace a good backup.
  if (HasText(_path)) _files.Move(_path, _backupPath);
  _files.Move(_tempPath, _path);
}

void FilePersistenceHandler::Clear() {
  MakeRoom();
  for (const fs::path& file : {_path, _backupPath}) {
    for (const fs::path& copy : Engine::FilesSetAside(file)) _files.Delete(copy);
  }
  // The file itself goes last: a crash in between must not bring back an older one.
  for (const fs::path& file : {_tempPath, _backupPath, _path}) _files.Delete(file);
}

void FilePersistenceHandler::SetAside(const fs::path& file) {
  Console::Write(ConsoleLevel::Error, "File '" + file.string() + "' is set aside: its text is not valid.");
  try {
    _files.Move(file, Engine::UnusedAsidePath(file));
  } catch (const fs::filesystem_error&) {
    // Not passed on, so that TryLoad can go on to the backup.
    Console::WriteException("Failed to set the file aside", std::current_exception());
  }
}

void FilePersistenceHandler::MakeRoom() {
  for (const fs::path& file : {_path, _backupPath, _tempPath}) _files.MakeRoomFor(file);
}

}  // namespace Velmora
