#pragma once

#include "Engine/Async/Task.h"
#include "Modules/AssetService/AssetServiceRecords.h"

namespace Velmora {

enum class AssetErrorCode { NotFound, NetworkError, Canceled };
enum class AssetResponseSource { None, Cache, Server, Emulator };

struct AssetMetadataResult {
  static AssetMetadataResult Success(AssetMetadata metadata, AssetResponseSource source) {
    return {.source = source, .value = std::move(metadata)};
  }
  static AssetMetadataResult Error(AssetErrorCode code, AssetResponseSource source) { return {code, source}; }

  bool IsSuccess() const { return value.has_value(); }

  AssetErrorCode errorCode = AssetErrorCode::NotFound;  // meaningless for a success
  AssetResponseSource source = AssetResponseSource::None;
  std::optional<AssetMetadata> value = {};
};

// Tells where the asset with a key can be downloaded.
class IAssetServiceClient {
 public:
  virtual ~IAssetServiceClient() = default;

  // Call it once, before any lookup.
  virtual void Initialize() = 0;
  virtual Engine::Task<AssetMetadataResult> GetAsync(std::string key) = 0;
};

class IAssetCdnUrlProvider {
 public:
  virtual ~IAssetCdnUrlProvider() = default;
  virtual std::string GetBaseCdnUrl() const = 0;
};

}  // namespace Velmora
