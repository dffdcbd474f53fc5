#pragma once

#include <map>
#include <memory>
#include <string>

#include "Engine/Assets/Asset.h"
#include "Engine/Async/Task.h"
#include "Engine/Container/Container.h"
#include "Engine/Scene/Scene.h"
#include "Modules/Logging/GlobalLogger.h"
#include "Modules/MemoryContexts/MemoryContext.h"

namespace Velmora {

// Identifies an asset. Its kind selects the back end that loads it.
struct AssetReference {
  std::string kind, key;
  friend bool operator==(const AssetReference&, const AssetReference&) = default;
};

// An asset of the catalogue; the usual kind.
struct AddressAssetReference : AssetReference {
  static constexpr const char* Kind = "address";
  explicit AddressAssetReference(std::string address) : AssetReference{Kind, std::move(address)} {}
};

// A built-in asset that is never unloaded.
struct ResourcesAssetReference : AssetReference {
  static constexpr const char* Kind = "resource";
  explicit ResourcesAssetReference(std::string path) : AssetReference{Kind, std::move(path)} {}
};

// The asset belongs to the memory context that it was loaded into; keep it no longer than that.
template <class T>
class LoadResult {
 public:
  static LoadResult Success(T& asset) { return LoadResult(&asset); }
  static LoadResult Failure() { return LoadResult(nullptr); }

  bool IsSuccess() const { return _asset != nullptr; }
  explicit operator bool() const { return IsSuccess(); }
  T& Asset() const { return *_asset; }

 private:
  explicit LoadResult(T* asset) : _asset(asset) {}
  T* _asset;
};

enum class LoadSceneMode { Single, Additive };

// Loads assets for features. Failures are logged and returned as results.
class IAssetsLoaderService {
 public:
  virtual ~IAssetsLoaderService() = default;

  template <class T>
  Engine::Task<LoadResult<T>> LoadAssetAsync(AssetReference reference, MemoryContext memoryContext) {
    const AssetType type{Engine::NameOf<T>(),
                         [](const Engine::AssetSource& source, const std::string& address) {
                           return std::unique_ptr<Engine::Asset>(T::Load(source, address));
                         }};
    Engine::Asset* asset = co_await LoadAssetAsync(reference, type, memoryContext);
    auto* typed = dynamic_cast<T*>(asset);
    if (asset && !typed) ReportWrongType(reference, type);
    co_return typed ? LoadResult<T>::Success(*typed) : LoadResult<T>::Failure();
  }

  // A scene is a template instantiated at the root; it is destroyed when its context is collected.
  virtual Engine::Task<LoadResult<Engine::SceneObject>> LoadSceneAsync(AssetReference reference,
                                                                       LoadSceneMode mode,
                                                                       MemoryContext memoryContext) = 0;

  // Ends when the asset has been downloaded.
  virtual Engine::Task<> DownloadAsync(AssetReference reference) = 0;

 protected:
  struct AssetType {
    std::string name;
    std::unique_ptr<Engine::Asset> (*load)(const Engine::AssetSource& source, const std::string& address);
  };

 private:
  friend class AssetsLoaderMaster;
  virtual Engine::Task<Engine::Asset*> LoadAssetAsync(AssetReference reference, AssetType type,
                                                      MemoryContext memoryContext) = 0;
  virtual void ReportWrongType(const AssetReference& reference, const AssetType& type) = 0;
};

}  // namespace Velmora
