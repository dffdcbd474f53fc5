/*
 * Keeps named texts as gzip files in one folder, compressing and writing on a worker but reading
 * and deleting on the calling thread. Each save takes a change number before it goes to the
 * worker, and the writer drops it when a newer change to the same file has come first. The workers
 * share ownership of the writer, so a save under way doesn't depend on the service staying alive.
 */
#include "Modules/RemoteSegmentation/SegmentationStorageService.h"

#include <atomic>
#include <map>
#include <mutex>

#include "Engine/Core/Console.h"
#include "Engine/Core/Files.h"
#include "Engine/Core/Gzip.h"
#include "Engine/Loop/Loop.h"

namespace Velmora {

namespace fs = std::filesystem;

namespace {

constexpr const char* LogTag = "[LocalFileStorageService]";
constexpr const char* FileFormat = ".config";

// Takes the path by value because replace_extension changes it: a.config becomes a.tmp in the same
// folder.
fs::path TemporaryOf(fs::path file) { return file.replace_extension(".tmp"); }

}  // namespace

// Changes are numbered as they are asked for, so that a slow save can't undo a later save or a deletion.
class LocalFileStorageService::Writer {
 public:
  explicit Writer(std::unique_ptr<Engine::Files> files) : _files(std::move(files)) {}

  // Atomic and outside the lock, so that asking for a save doesn't wait for a file being written.
  int NextChange() { return ++_changes; }

  void Replace(const fs::path& file, std::string_view bytes, int change) {
    const std::scoped_lock lock(_mutex);
    // If saves 1 and 2 are asked for and 2 is written first, the map holds 2, and save 1 is
    // dropped because 1 < 2. A file without an entry starts at 0, so its first save passes.
    if (change < _lastChange[file]) return;
    // Recorded before the write, so an older save stays dropped even if this write throws.
    _lastChange[file] = change;
    _files->Replace(file, bytes, TemporaryOf(file));
  }

  void Delete(const fs::path& file) {
    const std::scoped_lock lock(_mutex);
    // Higher than the number of any save asked for earlier, so one that is still waiting can't
    // bring the file back.
    _lastChange[file] = NextChange();
    _files->Delete(file);
    _files->Delete(TemporaryOf(file));
  }

 private:
  std::unique_ptr<Engine::Files> _files;
  std::atomic<int> _changes = 0;
  std::mutex _mutex;
  std::map<fs::path, int> _lastChange;
};

LocalFileStorageService::LocalFileStorageService(fs::path folder, std::unique_ptr<Engine::Files> files,
                                                 Engine::Loop& loop, ModuleLogger logger)
    : _folder(std::move(folder)),
      _writer(std::make_shared<Writer>(std::move(files))),
      _loop(loop),
      _logger(logger) {}

bool LocalFileStorageService::IsDataExist(const std::string& name) const {
  // The overload with an error code doesn't throw for a file system error, which then reads as no
  // file.
  std::error_code unknown;
  return fs::is_regular_file(GetFileFullName(name), unknown);
}

Engine::Task<> LocalFileStorageService::Save(std::string name, std::string data) {
  // NextChange runs here, at the call, so the numbers follow the order of the calls and not the
  // order in which workers start.
  return _loop.OnWorker(
      [writer = _writer, file = GetFileFullName(name), data = std::move(data),
       change = _writer->NextChange()] { writer->Replace(file, Engine::Gzip(data), change); });
}

std::optional<std::string> LocalFileStorageService::TryLoad(const std::string& name) {
  const fs::path file = GetFileFullName(name);
  try {
    if (const auto bytes = Engine::ReadFile(file)) {
      if (auto text = Engine::Gunzip(*bytes)) return text;
      // Thrown only to reach the handler below, which logs the damaged file and lets it count as
      // missing.
      throw std::runtime_error(file.string() + " is not a complete gzip file.");
    }
    _logger.Information("{0} Can't find file with name {1}", LogTag, file.string());
  } catch (...) {
    Engine::Console::WriteException("The cached configuration cannot be read", std::current_exception());
  }
  return std::nullopt;
}

void LocalFileStorageService::DeleteData(const std::string& name) { _writer->Delete(GetFileFullName(name)); }

fs::path LocalFileStorageService::GetFileFullName(const std::string& name) const {
  return _folder / (name + FileFormat);
}

}  // namespace Velmora
