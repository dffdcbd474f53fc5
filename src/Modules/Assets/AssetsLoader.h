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

// Names something to load. The kind says which back end knows it.
struct AssetReference {
  std::string kind, key;
  friend bool operator==(const AssetReference&, const AssetReference&) = default;
};

// By its address in the catalogue: nearly everything.
struct AddressAssetReference : AssetReference {
  static constexpr const char* Kind = "address";
  explicit AddressAssetReference(std::string address) : AssetReference{Kind, std::move(address)} {}
};

// What the application itself carries and never gives back.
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

// Loads whatever a feature needs. A failure is a result, and has been logged.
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

  // A scene is a template that stands beside the others at the root, until its context is collected.
  virtual Engine::Task<LoadResult<Engine::SceneObject>> LoadSceneAsync(AssetReference reference,
                                                                       LoadSceneMode mode,
                                                                       MemoryContext memoryContext) = 0;

  // Ends when what is still to be fetched lies on the device.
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
