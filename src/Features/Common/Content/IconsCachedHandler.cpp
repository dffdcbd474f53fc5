/*
 * Keeps the pack files and the record's list of names in step. Set writes the file first and lists
 * the name only afterwards; Get takes a name off the list when its file is missing or can't be
 * opened. Storing a pack also triggers the clean-up of files that an older record listed.
 */
#include "Features/Common/Content/IconsCachedHandler.h"

#include <algorithm>

#include "Engine/Assets/DownloadedBundle.h"
#include "Features/Common/Content/PathExtensions.h"

namespace Tilvane {

namespace fs = std::filesystem;

bool IconsCachedHandler::IsInCache(const std::string& name) const {
  return std::ranges::find(CachedIconPacks(), name) != CachedIconPacks().end();
}

std::shared_ptr<const Engine::Bundle> IconsCachedHandler::Get(const std::string& name) {
  constexpr const char* Failure =
      "IconsCachedHandler AssetBundle load from file failed with error, bundle:{0}, error:{1}";
  // Starts as the bare name, so that the log has something to show if GetLocalPath throws.
  std::string path = name;
  try {
    path = PathExtensions::GetLocalPath(_folder, name, true);
    _logger.Information("IconsCachedHandler Loading AssetBundle from: {0}", path);
    if (fs::exists(path)) return Engine::Bundle::FromFile(path);
    _logger.Warning("IconsCachedHandler AssetBundle doesn't exist, bundle:{0}", path);
  } catch (const fs::filesystem_error& error) {
    // This handler must stand before the one for std::exception, its base class. Returning here
    // keeps the name listed, so a later Get tries the file again.
    _logger.Error(Failure, path, error.what());
    return nullptr;  // the error may pass
  } catch (const std::exception& error) {
    _logger.Error(Failure, path, error.what());
  }
  // Reached when the file is missing or didn't open. The record is saved only if the name was
  // really listed.
  if (std::erase(_contentCache.Data().cachedIconPacks, name) > 0) _contentCache.Save();
  return nullptr;
}

Engine::Task<std::shared_ptr<const Engine::Bundle>> IconsCachedHandler::Set(
    std::string name, std::shared_ptr<const Engine::Bundle> download) {
  if (IsInCache(name)) co_return nullptr;
  std::string path;
  std::shared_ptr<const Engine::Bundle> stored;
  try {
    path = PathExtensions::GetLocalPath(_folder, name, true);
    // The lambda holds its own path and a share of the bundle, so both live as long as the worker
    // needs them.
    stored = co_await _contentCache.WriteOnWorker(
        [path, download] { return Engine::StoreBundle(path, *download); });
  } catch (const std::exception& error) {
    _logger.Error("IconsCachedHandler failed to cache pack {0}, path:{1}, e:{2}", name, path, error.what());
  }
  if (!stored) co_return nullptr;
  _contentCache.Data().cachedIconPacks.push_back(name);
  _logger.Information("IconsCachedHandler cached asset bundle to {0}", path);
  // Must follow the push_back: if the old list also names this pack, the migration then finds it
  // in the new list and spares the file just written. It comes before Save, so that one save
  // covers both changes.
  MigrateToCurrentVersion();
  _contentCache.Save();
  co_return stored;
}

// Deletes the packs that version 1 of the record listed. After a failure the next stored pack tries again.
void IconsCachedHandler::MigrateToCurrentVersion() {
  constexpr int CurrentVersion = 2;
  ContentSaveData& data = _contentCache.Data();
  if (data.version >= CurrentVersion) return;
  try {
    for (const std::string& name : data.downloadedCategoriesAssetBundles) {
      // Old and new packs of one name share one path, so deleting the old would delete the new.
      if (!IsInCache(name)) DeleteOldPack(name);
    }
    // Reached only if no deletion threw; otherwise the old list and version stay for another
    // attempt.
    data.downloadedCategoriesAssetBundles.clear();
    data.version = CurrentVersion;
    _logger.Information("IconsCachedHandler MigrateToCurrentVersion updated cache version to:{0}",
                        data.version);
  } catch (const std::exception& error) {
    _logger.Error("IconsCachedHandler MigrateToCurrentVersion caught exception e:{0}", error.what());
  }
}

void IconsCachedHandler::DeleteOldPack(const std::string& name) {
  try {
    const std::string path = PathExtensions::GetLocalPath(_folder, name, true);
    if (fs::remove(path)) {
      _logger.Information("IconsCachedHandler MigrateToCurrentVersion deleted file at path:{0}", path);
    } else {
      _logger.Warning(
          "IconsCachedHandler MigrateToCurrentVersion couldn't find cached icons file at path:{0}", path);
    }
  } catch (const std::invalid_argument& refused) {
    // A refused name would be refused each time, so it is skipped rather than left to block the
    // migration. File system errors pass on to the caller, which then keeps the old version.
    _logger.Error("IconsCachedHandler MigrateToCurrentVersion skipped a pack: {0}", refused.what());
  }
}

}  // namespace Tilvane
