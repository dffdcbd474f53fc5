#pragma once

#include <array>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

#include "Engine/Loop/Loop.h"
#include "Features/Common/Content/LevelsContent.h"
#include "Modules/Logging/Logger.h"
#include "Modules/Storage/DataFolder.h"
#include "Modules/Storage/SavedRecord.h"

namespace Tilvane {

struct ContentSaveData {
  int version = 2;
  std::array<std::vector<ContentSaveElement>, 4> levels;  // by ContentType; one each, or none
  std::vector<std::string> cachedIconPacks;
  std::vector<std::string> downloadedCategoriesAssetBundles;

  void Fields(auto& field) {
    if (field.isReading) version = 0;  // a file without a version is older than all with one
    field("version", version);
    field("defaultContent", levels[0]);
    field("dailyContent", levels[1]);
    field("eventContent", levels[2]);
    field("pictureContent", levels[3]);
    field("CachedIconPacks", cachedIconPacks);
    field("DownloadedCategoriesAssetBundles", downloadedCategoriesAssetBundles);
  }
};

// Levels and icon packs that were downloaded, kept for the next run.
class ContentCache {
 public:
  ContentCache(Velmora::IStorage& storage, const Velmora::DataFolder& data, Engine::Loop& loop,
               Velmora::ILogger& logger);

  // Names what is stored, in whatever language; not valid when nothing is.
  ContentSaveElement GetCachedMeta(ContentType contentType);

  // Returns nothing unless both the library and the map are stored for the player's language. Levels of which
  // a text is missing are forgotten.
  std::optional<LevelsContent> Load(ContentType contentType);

  // Replaces the stored levels. Throws, and changes nothing, when the texts can't be written. Returns false
  // after Clear. A crash leaves the old levels, the new ones or none.
  Engine::Task<bool> Store(ContentType contentType, LevelsContent content);

  void Forget(ContentType contentType);
  void ClearDefaultLevels() { Forget(ContentType::Default); }

  // For IconsCachedHandler, which keeps the lists of packs and the version.
  ContentSaveData& Data() { return *_data; }
  void Save() { _data.Save(); }

  // Runs `write` on a worker, unless the cache is cleared, and returns its result: false or null after Clear.
  template <class Write>
  Engine::Task<std::invoke_result_t<Write>> WriteOnWorker(Write write) {
    using Result = std::invoke_result_t<Write>;
    Result result = co_await _loop.OnWorker([gate = _gate, write = std::move(write)] {
      const std::scoped_lock lock(gate->mutex);
      return gate->isCleared ? Result() : write();
    });
    co_return _gate->isCleared ? Result() : std::move(result);
  }

  // Deletes everything and stores nothing more in this run.
  void Clear();

 private:
  // Shared with the worker that writes, so that nothing is written during or after Clear.
  struct Gate {
    std::mutex mutex;
    bool isCleared = false;  // changed on the main thread only
  };

  std::vector<ContentSaveElement>& Stored(ContentType contentType) {
    return _data->levels[static_cast<std::size_t>(contentType)];
  }

  Velmora::IStorage& _storage;
  const Velmora::DataFolder& _folder;
  Engine::Loop& _loop;
  Velmora::ILogger& _logger;
  Velmora::SavedRecord<ContentSaveData> _data;
  const std::shared_ptr<Gate> _gate = std::make_shared<Gate>();
};

}  // namespace Tilvane
