#pragma once

#include "Modules/AssetService/IAssetServiceClient.h"
#include "Modules/FeatureAssets/FeatureAssetCatalog.h"
#include "Modules/FeatureAssets/FeatureAssetResourceLocator.h"
#include "Modules/FeatureAssets/FeatureBundles.h"
#include "Modules/MemoryContexts/MemoryContext.h"
#include "Modules/Tools/AsyncSemaphore.h"

namespace Velmora {

// Turns a variant's address into its feature asset. All failures are thrown.
// For features to come: none is delivered as an asset yet.
class IFeatureAssetClient {
 public:
  virtual ~IFeatureAssetClient() = default;

  // All callers share one feature asset, until the last of their contexts is collected.
  virtual Engine::Task<IFeatureAsset*> LoadVariantAsync(VariantAddress address,
                                                        MemoryContext memoryContext) = 0;

  // Ends when the variant's bundle is on the device.
  virtual Engine::Task<> DownloadAsync(VariantAddress address) = 0;

  // Mounts the bundle of a loaded variant's scene for the context. Returns the address of its template.
  virtual Engine::Task<std::string> MountSceneAsync(AssetAddress scene, MemoryContext memoryContext) = 0;
};

// A variant's bundle is mounted under "features/<feature>-<variant>/".
class FeatureAssetClient : public IFeatureAssetClient {
 public:
  struct Services {
    const FeatureAssetCatalog& variants;
    const FeatureClasses& classes;
    IAssetServiceClient& assetService;
    FeatureBundles& bundles;
    Engine::Catalog& catalog;
    Engine::Templates& templates;
  };

  explicit FeatureAssetClient(const Services& services) : _services(services) {}

  Engine::Task<IFeatureAsset*> LoadVariantAsync(VariantAddress address, MemoryContext memoryContext) override;
  Engine::Task<> DownloadAsync(VariantAddress address) override;
  Engine::Task<std::string> MountSceneAsync(AssetAddress scene, MemoryContext memoryContext) override;

 private:
  // Owned by the memory contexts that have loaded the variant.
  struct ResourceHolder {
    Engine::Connection mount;  // none for a variant of scenes, until one of them is loaded
    std::unique_ptr<IFeatureAsset> featureAsset;
  };

  Engine::Task<AssetMetadata> GetMetadata(VariantAddress address);
  std::shared_ptr<AsyncSemaphore> GetSemaphore(const VariantAddress& address);
  Engine::Task<std::shared_ptr<ResourceHolder>> CreateHolder(VariantAddress address, AssetMetadata metadata);
  Engine::Task<Engine::Connection> Mount(VariantAddress address, AssetMetadata metadata);
  void LoadAssetFields(const VariantAddress& address, IFeatureAsset& featureAsset) const;

  const Services _services;
  FeatureAssetResourceLocator _resourceLocator;
  std::map<VariantAddress, std::weak_ptr<ResourceHolder>> _resources;
  std::map<VariantAddress, std::weak_ptr<AsyncSemaphore>> _semaphores;  // owned by the calls that use them
};

}  // namespace Velmora
