/*
 * Keeps downloaded levels as two text files, a library and a map, plus a saved record that names
 * the pair for each content type. Store writes both texts under temporary names on a worker,
 * empties the record, renames the files and then records the new names. Load goes by the record
 * and drops an entry whose texts are missing.
 */
#include "Features/Common/Content/ContentCache.h"

#include "Engine/Core/Files.h"
#include "Features/Common/Content/PathExtensions.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Modules/Di/Disposable.h"

namespace Tilvane {

namespace {

namespace fs = std::filesystem;

fs::path LibraryPath(const Velmora::DataFolder& folder, const ContentSaveElement& content) {
  return PathExtensions::GetLocalPath(folder, content.libraryName + "_library", false);
}
fs::path MapPath(const Velmora::DataFolder& folder, const ContentSaveElement& content) {
  return PathExtensions::GetLocalPath(folder, content.mapName + "_map", false);
}

std::string ReadFromLocalStorage(const fs::path& path, Velmora::ILogger& logger) {
  auto text = Engine::ReadFile(path);
  if (!text) logger.Warning("Failed to load from local storage: {0}", path.string());
  // A file that can't be read yields an empty text, which Load then treats as missing.
  return std::move(text).value_or("");
}

// A new text waits under this name until its partner is on the disk too.
fs::path Staged(const fs::path& path) { return path.string() + ".new"; }

void RemoveIfPossible(const fs::path& path) {
  // The overload with an error code reports failures without throwing, which matters during
  // clean-up and inside a catch block.
  std::error_code ignored;
  fs::remove(path, ignored);
}

// Both staged texts replace the old ones, or neither does: a new library must not meet an old map.
void Commit(const fs::path& library, const fs::path& map) {
  const fs::path backup = library.string() + ".old";
  const bool hadLibrary = fs::is_regular_file(library);
  if (hadLibrary) fs::rename(library, backup);
  try {
    fs::rename(Staged(library), library);
    fs::rename(Staged(map), map);
  } catch (...) {
    // The map is renamed last, so after a failure the old map is still in place and only the
    // library has to be undone.
    hadLibrary ? fs::rename(backup, library) : RemoveIfPossible(library);
    throw;
  }
  RemoveIfPossible(backup);
}

}  // namespace

ContentCache::ContentCache(Velmora::IStorage& storage, const Velmora::DataFolder& folder, Engine::Loop& loop,
                           Velmora::ILogger& logger)
    : _storage(storage),
      _folder(folder),
      _loop(loop),
      _logger(logger),
      _data(storage, Velmora::StoragePaths::FileContentProviderSaveKey) {
  _data.Load();
}

ContentSaveElement ContentCache::GetCachedMeta(ContentType contentType) {
  return Stored(contentType).empty() ? ContentSaveElement() : Stored(contentType).front();
}

std::optional<LevelsContent> ContentCache::Load(ContentType contentType) {
  LevelsContent content{GetCachedMeta(contentType), {}, {}};
  // Levels in another language are passed over but not forgotten, so they can be used again after
  // a switch back.
  if (!content.IsValid() || content.localeId != LocalizationGlobal::CurrentLocaleUpper()) return {};
  try {
    content.library = ReadFromLocalStorage(LibraryPath(_folder, content), _logger);
    content.map = ReadFromLocalStorage(MapPath(_folder, content), _logger);
  } catch (const std::invalid_argument& refused) {
    // Unlike a read error, a refused name won't get better, so this case goes on with a text
    // missing and the entry is dropped below.
    _logger.Error("The name of stored levels is refused: {0}", refused.what());
  } catch (...) {
    _logger.Error(std::current_exception(), "Stored levels can't be read");
    return {};  // the error may pass
  }
  if (content.IsReady()) return content;
  _logger.Error("The stored levels {0} are dropped: a text is missing", content.libraryName);
  Forget(contentType);  // or the backend would be told that the device has them
  return {};
}

Engine::Task<bool> ContentCache::Store(ContentType contentType, LevelsContent content) {
  // Copies the names without the texts, because content is moved into the worker's function before
  // the names are last used.
  const ContentSaveElement names = content;
  const auto library = LibraryPath(_folder, names);
  const auto map = MapPath(_folder, names);
  const Velmora::Disposable cleanUp([library, map] {
    RemoveIfPossible(Staged(library));
    RemoveIfPossible(Staged(map));
  });
  const bool isWritten = co_await WriteOnWorker([library, map, content = std::move(content)] {
    Engine::WriteFile(Staged(library), content.library);
    Engine::WriteFile(Staged(map), content.map);
    return true;
  });
  if (!isWritten) co_return false;
  // The record names no levels while the files are renamed, or else a crash could pair a new text with an old
  // one.
  std::vector<ContentSaveElement> stored = Stored(contentType);
  Forget(contentType);
  // The emptied record must be on the disk before the first rename, or a crash would find the old
  // names there.
  _storage.Flush();
  // Runs on success and when Commit throws. Until Commit is through, stored holds the old entry,
  // so a failure puts the old names back.
  const Velmora::Disposable updateRecord([&] {
    Stored(contentType) = stored;
    _data.Save();
  });
  Commit(library, map);
  stored = {names};
  co_return true;
}

void ContentCache::Forget(ContentType contentType) {
  if (Stored(contentType).empty()) return;
  Stored(contentType).clear();
  _data.Save();
}

void ContentCache::Clear() {
  // Waits for a write in progress; later ones see the flag and do nothing, so no file appears
  // behind the deletion.
  const std::scoped_lock lock(_gate->mutex);
  _gate->isCleared = true;
  _data.Clear();
  fs::remove_all(PathExtensions::GetLocalRootPath(_folder));
}

}  // namespace Tilvane
