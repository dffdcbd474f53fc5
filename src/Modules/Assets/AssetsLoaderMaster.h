#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Modules/Assets/AssetsLoader.h"
#include "Modules/Di/Installer.h"

namespace Velmora {

// A back end, registered under the kind of reference that it loads.
class IAssetsLoaderServiceImpl : public IAssetsLoaderService {};

// Dispatches each reference to its back end.
class AssetsLoaderMaster : public IAssetsLoaderService {
 public:
  explicit AssetsLoaderMaster(Engine::Container& resolver) : _resolver(resolver) {}

  Engine::Task<LoadResult<Engine::SceneObject>> LoadSceneAsync(AssetReference reference, LoadSceneMode mode,
                                                               MemoryContext memoryContext) override;
  Engine::Task<> DownloadAsync(AssetReference reference) override;

 private:
  Engine::Task<Engine::Asset*> LoadAssetAsync(AssetReference reference, AssetType type,
                                              MemoryContext memoryContext) override;
  void ReportWrongType(const AssetReference& reference, const AssetType& type) override;
  IAssetsLoaderServiceImpl& BackEndOf(const AssetReference& reference);

  Engine::Container& _resolver;
};

// The loading and error reporting shared by the two catalogue back ends.
class CatalogLoaderService : public IAssetsLoaderServiceImpl {
 public:
  CatalogLoaderService(const Engine::Catalog& catalog, Engine::Templates& templates, Engine::Scene& scene,
                       IGlobalLogger& logger)
      : _source{catalog, templates}, _scene(scene), _logger(logger) {}

  Engine::Task<LoadResult<Engine::SceneObject>> LoadSceneAsync(AssetReference reference, LoadSceneMode mode,
                                                               MemoryContext memoryContext) override;
  // The catalogue holds only what is on the device.
  Engine::Task<> DownloadAsync(AssetReference) override { co_return; }

 protected:
  std::shared_ptr<Engine::Asset> Load(const AssetReference& reference, const AssetType& type);

 private:
  void ReportWrongType(const AssetReference& reference, const AssetType& type) override;

  Engine::AssetSource _source;
  Engine::Scene& _scene;
  IGlobalLogger& _logger;
};

// One copy of each asset, for as long as any context holds it.
class AddressAssetsLoaderService : public CatalogLoaderService {
 public:
  using CatalogLoaderService::CatalogLoaderService;

  std::vector<std::string> LoadedAddresses() const;

 private:
  Engine::Task<Engine::Asset*> LoadAssetAsync(AssetReference reference, AssetType type,
                                              MemoryContext memoryContext) override;
  std::map<std::string, std::weak_ptr<Engine::Asset>> _resources;
};

// Never unloads an asset.
class ResourcesAssetsLoaderService : public CatalogLoaderService {
 public:
  using CatalogLoaderService::CatalogLoaderService;

 private:
  Engine::Task<Engine::Asset*> LoadAssetAsync(AssetReference reference, AssetType type,
                                              MemoryContext memoryContext) override;
  std::map<std::string, std::shared_ptr<Engine::Asset>> _resources;
};

class AssetsLoaderServiceInstaller : public Installer<AssetsLoaderServiceInstaller> {
  void InternalInstall(ContainerBuilder& builder) override;
};

}  // namespace Velmora
