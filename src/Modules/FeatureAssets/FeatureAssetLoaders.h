#pragma once

#include "Modules/Assets/AssetsLoaderMaster.h"
#include "Modules/FeatureAssets/FeatureAssetClient.h"

namespace Velmora {

// What the two back ends for feature assets share. Failed loads are logged; failed downloads are thrown.
class FeatureLoaderService : public IAssetsLoaderServiceImpl {
 public:
  FeatureLoaderService(IFeatureAssetClient& client, IGlobalLogger& logger)
      : _client(client), _logger(logger) {}

  Engine::Task<> DownloadAsync(AssetReference reference) override;

 protected:
  // The text of the variant's address.
  virtual std::string VariantOf(const AssetReference& reference) const = 0;
  virtual Engine::Asset& Select(const AssetReference& reference, IFeatureAsset& featureAsset) const = 0;

  Engine::Task<Engine::Asset*> LoadSelected(AssetReference reference, MemoryContext memoryContext);

  IFeatureAssetClient& _client;
  IGlobalLogger& _logger;

 private:
  Engine::Task<Engine::Asset*> LoadAssetAsync(AssetReference reference, AssetType type,
                                              MemoryContext memoryContext) override;
  void ReportWrongType(const AssetReference& reference, const AssetType& type) override;
};

// Loads a FeatureVariantReference.
class FeatureVariantLoaderService : public FeatureLoaderService {
 public:
  using FeatureLoaderService::FeatureLoaderService;

  // Throws std::logic_error.
  Engine::Task<LoadResult<Engine::SceneObject>> LoadSceneAsync(AssetReference, LoadSceneMode,
                                                               MemoryContext) override;

 private:
  std::string VariantOf(const AssetReference& reference) const override { return reference.key; }
  Engine::Asset& Select(const AssetReference&, IFeatureAsset& featureAsset) const override {
    return featureAsset;
  }
};

// Loads a FeatureAssetReference.
class FeatureAssetLoaderService : public FeatureLoaderService {
 public:
  FeatureAssetLoaderService(IFeatureAssetClient& client, const FeatureClasses& classes,
                            IAssetsLoaderService& assetsLoader, IGlobalLogger& logger)
      : FeatureLoaderService(client, logger), _classes(classes), _assetsLoader(assetsLoader) {}

  Engine::Task<LoadResult<Engine::SceneObject>> LoadSceneAsync(AssetReference reference, LoadSceneMode mode,
                                                               MemoryContext memoryContext) override;

 private:
  std::string VariantOf(const AssetReference& reference) const override;
  Engine::Asset& Select(const AssetReference& reference, IFeatureAsset& featureAsset) const override;

  const FeatureClasses& _classes;
  IAssetsLoaderService& _assetsLoader;
};

// Needs FeatureClasses, IFeatureAssetDownloadAnalytics and IAssetCdnUrlProvider from the game.
class FeatureAssetInstaller : public Installer<FeatureAssetInstaller> {
  void InternalInstall(ContainerBuilder& builder) override;
};

}  // namespace Velmora
