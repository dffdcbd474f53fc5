#pragma once

#include "Engine/Assets/Catalog.h"
#include "Features/Common/Content/IconsCachedHandler.h"
#include "Features/Common/Content/IconsContent.h"
#include "Features/Common/Content/IconsRemoteHandler.h"

namespace Tilvane {

// Brings the icon packs that the configuration names into the catalogue. Packs only ever join: none is
// replaced or taken away while the game runs, so a board never loses a picture that it shows.
class IconsContentSyncer {
 public:
  IconsContentSyncer(std::unique_ptr<IconsCachedHandler> cached, std::unique_ptr<IconsRemoteHandler> remote,
                     const ContentDataConfigProvider& config, Engine::Catalog& catalog,
                     const Velmora::DataFolder& folder, Engine::Loop& loop, Velmora::ILogger& logger)
      : _cached(std::move(cached)),
        _remote(std::move(remote)),
        _config(config),
        _catalog(catalog),
        _folder(folder),
        _loop(loop),
        _logger(logger) {}

  const IconsContent& Get() const { return _current; }

  // Takes the packs that are on the device.
  void Init();

  // Downloads the missing packs, one after another. A pack that fails is asked for again next time; the
  // answer is false only when packs are missing and nothing can be downloaded now.
  Engine::Task<bool> TryUpdate();

  Engine::Signal<> ContentUpdated;

 private:
  void AppendLocalPacks();
  std::vector<std::string> MissingPacks() const;
  Engine::Task<> Fetch(std::string name);
  void Append(const std::string& name, std::shared_ptr<const Engine::Bundle> bundle);

  const std::unique_ptr<IconsCachedHandler> _cached;
  const std::unique_ptr<IconsRemoteHandler> _remote;
  const ContentDataConfigProvider& _config;
  Engine::Catalog& _catalog;
  const Velmora::DataFolder& _folder;
  Engine::Loop& _loop;
  Velmora::ILogger& _logger;
  IconsContent _current;
};

}  // namespace Tilvane
