#pragma once

#include "Engine/Assets/Bundle.h"
#include "Features/Common/Content/ContentCache.h"

namespace Tilvane {

// The icon packs on the device: a file each in the content folder, listed in the content cache's record.
class IconsCachedHandler {
 public:
  IconsCachedHandler(ContentCache& contentCache, const Velmora::DataFolder& folder, Velmora::ILogger& logger)
      : _contentCache(contentCache), _folder(folder), _logger(logger) {}

  // In the order in which they were stored.
  const std::vector<std::string>& CachedIconPacks() const { return _contentCache.Data().cachedIconPacks; }
  bool IsInCache(const std::string& name) const;

  // Null when the pack can't be read. If it is gone or damaged, it also leaves the list, so that its next
  // download is stored.
  std::shared_ptr<const Engine::Bundle> Get(const std::string& name);

  // Stores a downloaded pack and opens it from its file. Null when it can't be stored, or a pack of that name
  // is listed.
  Engine::Task<std::shared_ptr<const Engine::Bundle>> Set(std::string name,
                                                          std::shared_ptr<const Engine::Bundle> download);

 private:
  void MigrateToCurrentVersion();
  void DeleteOldPack(const std::string& name);

  ContentCache& _contentCache;
  const Velmora::DataFolder& _folder;
  Velmora::ILogger& _logger;
};

}  // namespace Tilvane
