#include "Modules/Storage/FilePersistenceHandler.h"

#include <stdexcept>

#include "Engine/Core/Console.h"
#include "Engine/Core/Files.h"

namespace Velmora {

using Engine::ConsoleLevel;
namespace Console = Engine::Console;
namespace fs = std::filesystem;

namespace {

bool HasText(const fs::path& file) {
  std::error_code missing;
  const auto size = fs::file_size(file, missing);
  return !missing && size > 0;
}

fs::path Aside(const fs::path& file) { return file.string() + ".unreadable"; }

}  // namespace

void Files::Write(const fs::path& file, std::string_view text) { Engine::WriteFile(file, text); }
void Files::Move(const fs::path& from, const fs::path& to) { fs::rename(from, to); }
void Files::Delete(const fs::path& file) { fs::remove(file); }

FilePersistenceHandler::FilePersistenceHandler(Files& files, const fs::path& folder, const std::string& key)
    : _files(files), _path(folder / key), _backupPath(_path), _tempPath(_path) {
  if (key.empty()) throw std::invalid_argument("File name cannot be null or empty.");
  if (!_path.has_extension()) throw std::invalid_argument("File name must have an extension, " + key + ".");
  _backupPath.replace_extension(".bak");
  _tempPath.replace_extension(".tmp");
}

bool FilePersistenceHandler::TryLoad(const std::function<bool(const std::string&)>& accept) {
  for (const fs::path& file : {_path, _backupPath}) {
    try {
      const auto text = Engine::ReadFile(file);
      if (!text) continue;
      if (text->empty()) {
        Console::Write(ConsoleLevel::Warning, "File '" + file.string() + "' is empty.");
      } else if (accept(*text)) {
        return true;
      } else {
        SetAside(file, "it makes no sense");
      }
    } catch (const fs::filesystem_error& failure) {
      SetAside(file, failure.what());
    }
  }
  return false;
}

void FilePersistenceHandler::Save(std::string_view data) {
  _files.Write(_tempPath, data);
  // An empty file, which a dying device may leave, must not take the place of a good copy.
  if (HasText(_path)) _files.Move(_path, _backupPath);
  _files.Move(_tempPath, _path);
}

void FilePersistenceHandler::Clear() {
  // The file itself goes last: a crash in between must not bring back an older one.
  for (const fs::path& file : {Aside(_path), Aside(_backupPath), _tempPath, _backupPath, _path})
    _files.Delete(file);
}

void FilePersistenceHandler::SetAside(const fs::path& file, const std::string& reason) {
  Console::Write(ConsoleLevel::Error, "File '" + file.string() + "' is set aside: " + reason);
  try {
    _files.Move(file, Aside(file));
  } catch (const fs::filesystem_error&) {
    Console::WriteException("It stays where it is", std::current_exception());
  }
}

}  // namespace Velmora
