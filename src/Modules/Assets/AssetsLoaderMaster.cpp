/*
 * Routes the loading of assets and scenes to a back end chosen by the kind of the reference, and
 * implements the two back ends that read the catalogue. The master resolves the back end on each
 * call and keeps no assets itself. Both back ends share Load, which turns an exception into a log
 * entry and null, but one map holds its assets weakly and the other strongly. A scene is a
 * template, loaded the same way and then instantiated.
 */
#include "Modules/Assets/AssetsLoaderMaster.h"

#include <stdexcept>

namespace Velmora {

namespace {
constexpr std::string_view LogTag = "[AssetsLoaderService]";
}

// --- The master ---

IAssetsLoaderServiceImpl& AssetsLoaderMaster::BackEndOf(const AssetReference& reference) {
  return _resolver.Get<IAssetsLoaderServiceImpl>(reference.kind);
}

Engine::Task<Engine::Asset*> AssetsLoaderMaster::LoadAssetAsync(AssetReference reference, AssetType type,
                                                                MemoryContext memoryContext) {
  IAssetsLoaderService& backEnd = BackEndOf(reference);
  // The back end is resolved beforehand, because the move may leave the reference without its
  // kind.
  co_return co_await backEnd.LoadAssetAsync(std::move(reference), type, memoryContext);
}

void AssetsLoaderMaster::ReportWrongType(const AssetReference& reference, const AssetType& type) {
  IAssetsLoaderService& backEnd = BackEndOf(reference);
  backEnd.ReportWrongType(reference, type);
}

Engine::Task<LoadResult<Engine::SceneObject>> AssetsLoaderMaster::LoadSceneAsync(
    AssetReference reference, LoadSceneMode mode, MemoryContext memoryContext) {
  co_return co_await BackEndOf(reference).LoadSceneAsync(reference, mode, memoryContext);
}

Engine::Task<> AssetsLoaderMaster::DownloadAsync(AssetReference reference) {
  co_await BackEndOf(reference).DownloadAsync(reference);
}

// --- Over the catalogue ---

std::shared_ptr<Engine::Asset> CatalogLoaderService::Load(const AssetReference& reference,
                                                          const AssetType& type) {
  try {
    return type.load(_source, reference.key);
  } catch (const std::exception&) {
    _logger.Error(std::current_exception(), "{0} Error occurred during loading asset at address {1}.", LogTag,
                  reference.key);
    return nullptr;
  }
}

void CatalogLoaderService::ReportWrongType(const AssetReference& reference, const AssetType& type) {
  _logger.Error("{0} Asset at address {1} is not a {2}", LogTag, reference.key, type.name);
}

Engine::Task<LoadResult<Engine::SceneObject>> CatalogLoaderService::LoadSceneAsync(
    AssetReference reference, LoadSceneMode mode, MemoryContext memoryContext) {
  using Result = LoadResult<Engine::SceneObject>;
  const auto scene =
      co_await IAssetsLoaderService::LoadAssetAsync<Engine::Template>(reference, memoryContext);
  if (!scene) co_return Result::Failure();
  // The old children go only after the template has loaded, so a failed load leaves the scene as
  // it was, and before the new object joins them, or it would be destroyed too.
  if (mode == LoadSceneMode::Single) {
    for (const auto& other : _scene.Root().Children()) other->Destroy();
  }
  Engine::SceneObject& root = scene.Asset().Instantiate(_scene.Root());
  memoryContext.AttachDependency(root.DestroyWithHandle());
  co_return Result::Success(root);
}

std::vector<std::string> AddressAssetsLoaderService::LoadedAddresses() const {
  std::vector<std::string> addresses;
  // Nothing erases an entry when its asset is freed, so expired ones are skipped here.
  for (const auto& [address, asset] : _resources) {
    if (!asset.expired()) addresses.push_back(address);
  }
  return addresses;
}

Engine::Task<Engine::Asset*> AddressAssetsLoaderService::LoadAssetAsync(AssetReference reference,
                                                                        AssetType type,
                                                                        MemoryContext memoryContext) {
  // A new address gets an empty entry, for which lock() gives null just as for an asset that has
  // been freed, so both are loaded.
  std::shared_ptr<Engine::Asset> asset = _resources[reference.key].lock();
  if (!asset) asset = Load(reference, type);
  if (asset) {
    // The map's pointer is weak and the local one ends with the coroutine, so the context's hold
    // keeps the returned raw pointer valid.
    memoryContext.AttachDependency(asset);
    _resources[reference.key] = asset;
  }
  co_return asset.get();
}

Engine::Task<Engine::Asset*> ResourcesAssetsLoaderService::LoadAssetAsync(AssetReference reference,
                                                                          AssetType type, MemoryContext) {
  // The context is not needed, since the map's strong pointer keeps the asset. A failed load
  // leaves null in the entry, so the next request tries again.
  auto& asset = _resources[reference.key];
  if (!asset) asset = Load(reference, type);
  co_return asset.get();
}

void AssetsLoaderServiceInstaller::InternalInstall(ContainerBuilder& builder) {
  builder.Single<AssetsLoaderMaster>().As<IAssetsLoaderService>();
  // The back ends are keyed by kind under their own interface, which is how BackEndOf finds them.
  builder.Single<ResourcesAssetsLoaderService>().As<IAssetsLoaderServiceImpl>().Keyed(
      ResourcesAssetReference::Kind);
  builder.Single<AddressAssetsLoaderService>().As<IAssetsLoaderServiceImpl>().Keyed(
      AddressAssetReference::Kind);
}

}  // namespace Velmora
