#pragma once

#include "Features/Common/Connection/RemoteConnectionService.h"
#include "Features/Common/Content/ContentCache.h"
#include "Features/Common/Content/PathExtensions.h"
#include "Features/Common/Localization/LocalizationFontsPack.h"
#include "Modules/Http/Downloader.h"
#include "Modules/Logging/Logger.h"

namespace Tilvane {

// The full fonts that don't ship: one download for a language, which stays on the device as a folder of font
// files.
class FontsFullAddressHandler {
 public:
  FontsFullAddressHandler(Velmora::Downloader& downloader, const AssetHost& host,
                          const RemoteConnectionService& connection, ContentCache& contentCache,
                          const Velmora::DataFolder& folder, Engine::Loop& loop, Velmora::ILogger& logger)
      : _downloader(downloader),
        _host(host),
        _connection(connection),
        _contentCache(contentCache),
        _folder(folder),
        _loop(loop),
        _logger(logger) {}

  // Downloads what is not on the device, unless isOnlyCached is set. Not valid when the fonts can't be had; a
  // failure is logged.
  Engine::Task<LocalizationFontsPack> Get(GameLanguage language, bool isOnlyCached);

 private:
  Engine::Task<bool> Download(std::string name, LocalizationFontsPack pack);

  Velmora::Downloader& _downloader;
  const AssetHost& _host;
  const RemoteConnectionService& _connection;
  ContentCache& _contentCache;
  const Velmora::DataFolder& _folder;
  Engine::Loop& _loop;
  Velmora::ILogger& _logger;
};

}  // namespace Tilvane
