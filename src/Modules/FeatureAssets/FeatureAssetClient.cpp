#include "Modules/FeatureAssets/FeatureAssetClient.h"

#include <algorithm>
#include <ranges>

#include "Engine/Core/EnumName.h"

namespace Velmora {

namespace {

// The text "catalog" of a bundle: which of its items fills which field.
struct AssetCatalog {
  struct AssetEntry {
    std::string fieldName, asset;
    RECORD_FIELDS(fieldName, asset)
  };

  // Of two entries for one field the later counts.
  std::optional<std::string> GetAsset(const std::string& fieldName) const {
    const auto found = std::ranges::find(assets.rbegin(), assets.rend(), fieldName, &AssetEntry::fieldName);
    return found == assets.rend() ? std::nullopt : std::optional(found->asset);
  }

  std::vector<AssetEntry> assets;
  RECORD_FIELDS(assets)
};

std::string PrefixOf(const VariantAddress& address) { return "features/" + address.ToString() + "/"; }

}  // namespace

Engine::Task<IFeatureAsset*> FeatureAssetClient::LoadVariantAsync(VariantAddress address,
                                                                  MemoryContext memoryContext) {
  const AssetMetadata metadata = co_await GetMetadata(address);
  const auto semaphore = GetSemaphore(address);
  const auto slot = co_await semaphore->Acquire();
  std::shared_ptr<ResourceHolder> holder = _resources[address].lock();
  if (!holder) holder = co_await CreateHolder(address, metadata);
  _resources[address] = holder;
  memoryContext.AttachDependency(holder);
  co_return holder->featureAsset.get();
}

Engine::Task<> FeatureAssetClient::DownloadAsync(VariantAddress address) {
  co_await _services.bundles.Open(co_await GetMetadata(address));
}

Engine::Task<std::string> FeatureAssetClient::MountSceneAsync(AssetAddress scene,
                                                              MemoryContext memoryContext) {
  const auto semaphore = GetSemaphore(scene.variant);
  const auto slot = co_await semaphore->Acquire();
  const auto location = _resourceLocator.Locate(scene);
  const auto holder = _resources[scene.variant].lock();
  if (!location || !holder)
    throw FeatureAssetException(scene.variant, "There is no scene " + scene.ToString() + ".");
  if (!holder->mount) holder->mount = co_await Mount(scene.variant, location->bundle);
  memoryContext.AttachDependency(holder);
  co_return PrefixOf(scene.variant) + location->internalId;
}

Engine::Task<AssetMetadata> FeatureAssetClient::GetMetadata(VariantAddress address) {
  const std::string key = _services.variants.GetEntry(address);
  AssetMetadataResult result = co_await _services.assetService.GetAsync(key);
  if (result.IsSuccess()) co_return std::move(*result.value);
  throw FeatureAssetException(
      address, Engine::Fill("Failed to get asset metadata from Asset Service. Key {0}: {1}", key,
                            Engine::NameOf(result.errorCode)));
}

std::shared_ptr<AsyncSemaphore> FeatureAssetClient::GetSemaphore(const VariantAddress& address) {
  std::erase_if(_semaphores, [](const auto& entry) { return entry.second.expired(); });
  auto semaphore = _semaphores[address].lock();
  if (!semaphore) _semaphores[address] = semaphore = std::make_shared<AsyncSemaphore>(1);
  return semaphore;
}

auto FeatureAssetClient::CreateHolder(VariantAddress address, AssetMetadata metadata)
    -> Engine::Task<std::shared_ptr<ResourceHolder>> {
  const FeatureClass& featureClass = _services.classes.Get(address.featureName);
  const auto holder = std::make_shared<ResourceHolder>();
  holder->featureAsset = featureClass.create();

  // A variant holds either scenes or assets.
  auto scenes = featureClass.fields | std::views::filter(&FeatureField::isScene);
  for (const FeatureField& field : scenes) {
    _resourceLocator.Register(address.ToAssetAddress(field.name), {metadata, field.name});
    field.load(*holder->featureAsset, {_services.catalog, _services.templates}, field.name);
  }
  if (scenes.empty()) {
    holder->mount = co_await Mount(address, metadata);
    LoadAssetFields(address, *holder->featureAsset);
  }
  co_return holder;
}

Engine::Task<Engine::Connection> FeatureAssetClient::Mount(VariantAddress address, AssetMetadata metadata) {
  co_return _services.catalog.Mount(PrefixOf(address), co_await _services.bundles.Open(std::move(metadata)));
}

void FeatureAssetClient::LoadAssetFields(const VariantAddress& address, IFeatureAsset& featureAsset) const {
  const std::string prefix = PrefixOf(address);
  AssetCatalog catalog;
  if (!FromJson(_services.catalog.ReadText(prefix + "catalog"), catalog)) {
    throw FeatureAssetException(address, "The bundle has no readable \"catalog\".");
  }
  for (const FeatureField& field : _services.classes.Get(address.featureName).fields) {
    if (const auto asset = catalog.GetAsset(field.name)) {
      field.load(featureAsset, {_services.catalog, _services.templates}, prefix + *asset);
    }
  }
}

}  // namespace Velmora
