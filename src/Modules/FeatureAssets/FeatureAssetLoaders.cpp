#include "Modules/FeatureAssets/FeatureAssetLoaders.h"

#include "Engine/Text/Letters.h"
#include "Modules/AssetService/AssetServiceClient.h"
#include "Modules/FeatureAssets/FeatureReferences.h"

namespace Velmora {

namespace {
constexpr const char* LogPrefix = "[FeatureAssetLoader]";
constexpr const char* AssetFailure = "{0} Failed to load asset {1}";
}  // namespace

// --- Both ---

Engine::Task<> FeatureLoaderService::DownloadAsync(AssetReference reference) {
  co_await _client.DownloadAsync(VariantAddress::Parse(VariantOf(reference)));
}

Engine::Task<Engine::Asset*> FeatureLoaderService::LoadSelected(AssetReference reference,
                                                                MemoryContext memoryContext) {
  const auto variant = VariantAddress::Parse(VariantOf(reference));
  co_return &Select(reference, *co_await _client.LoadVariantAsync(variant, memoryContext));
}

Engine::Task<Engine::Asset*> FeatureLoaderService::LoadAssetAsync(AssetReference reference, AssetType,
                                                                  MemoryContext memoryContext) {
  try {
    co_return co_await LoadSelected(reference, memoryContext);
  } catch (const Engine::Cancelled&) {
    throw;
  } catch (...) {
    _logger.Error(std::current_exception(), AssetFailure, LogPrefix, VariantOf(reference));
    co_return nullptr;
  }
}

void FeatureLoaderService::ReportWrongType(const AssetReference& reference, const AssetType& type) {
  const std::runtime_error error(
      Engine::Fill("Feature asset {0} is not of type {1}", reference.key, type.name));
  _logger.Error(std::make_exception_ptr(error), AssetFailure, LogPrefix, VariantOf(reference));
}

// --- A variant ---

Engine::Task<LoadResult<Engine::SceneObject>> FeatureVariantLoaderService::LoadSceneAsync(AssetReference,
                                                                                          LoadSceneMode,
                                                                                          MemoryContext) {
  throw std::logic_error(
      "IFeatureVariantReference is not supported for scene loading. Use IFeatureAssetReference instead.");
}

// --- A field of a variant ---

std::string FeatureAssetLoaderService::VariantOf(const AssetReference& reference) const {
  return reference.key.substr(0, reference.key.rfind('-'));
}

Engine::Asset& FeatureAssetLoaderService::Select(const AssetReference& reference,
                                                 IFeatureAsset& featureAsset) const {
  const auto [variant, fieldName] = AssetAddress::Parse(reference.key);
  for (const FeatureField& field : _classes.Get(variant.featureName).fields) {
    if (Engine::ToLower(field.name) == fieldName && field.get(featureAsset)) return *field.get(featureAsset);
  }
  throw FeatureAssetException(variant, "The variant has nothing in the field \"" + fieldName + "\".");
}

Engine::Task<LoadResult<Engine::SceneObject>> FeatureAssetLoaderService::LoadSceneAsync(
    AssetReference reference, LoadSceneMode mode, MemoryContext memoryContext) {
  try {
    if (!dynamic_cast<SceneReference*>(co_await LoadSelected(reference, memoryContext))) {
      throw std::runtime_error(reference.key + " is not a SceneReference.");
    }
    const std::string address =
        co_await _client.MountSceneAsync(AssetAddress::Parse(reference.key), memoryContext);
    co_return co_await _assetsLoader.LoadSceneAsync(AddressAssetReference(address), mode, memoryContext);
  } catch (const Engine::Cancelled&) {
    throw;
  } catch (...) {
    _logger.Error(std::current_exception(), "{0} Failed to load scene {1}", LogPrefix, VariantOf(reference));
    co_return LoadResult<Engine::SceneObject>::Failure();
  }
}

void FeatureAssetInstaller::InternalInstall(ContainerBuilder& builder) {
  builder.Single<AssetServiceClient>().As<IAssetServiceClient>();
  builder.Single<FeatureAssetCatalog>().As<IFeatureAssetCatalog, FeatureAssetCatalog>();
  builder.Single<FeatureBundles>();
  builder.Single<FeatureAssetClient>().As<IFeatureAssetClient>();
  builder.Single<FeatureAssetLoaderService>().As<IAssetsLoaderServiceImpl>().Keyed(FeatureAssetKind);
  builder.Single<FeatureVariantLoaderService>().As<IAssetsLoaderServiceImpl>().Keyed(FeatureVariantKind);
}

}  // namespace Velmora
