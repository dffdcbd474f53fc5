#pragma once

#include <cstdint>

#include "Modules/Backend/AuthorizedRequest.h"

// What the game and the backend's asset service tell each other.
namespace Velmora {

inline constexpr const char* AssetServiceRoute = "api/assets/v2/get";

struct AssetMetadata {
  std::string custom, hash, key;
  std::string path;  // relative to the asset host; in a lookup's result, the public address
  std::int64_t sizeBytes = 0;
  int version = 0;
  RECORD_FIELDS(custom, hash, key, path, sizeBytes, version)
};

struct AssetKeyVersion {
  std::string key;
  int version = 0;
  RECORD_FIELDS(key, version)
};

struct AssetGetRequestContent : AuthorizedRequest {
  std::string platform;
  std::vector<AssetKeyVersion> assets;
  RECORD_FIELDS(platform, assets)
};

struct AssetGetResponseErrorDto {
  std::string key, code;
  RECORD_FIELDS(key, code)
};

struct AssetGetResponseDto {
  std::optional<std::vector<AssetMetadata>> assets;
  std::optional<std::vector<AssetGetResponseErrorDto>> errors;
  RECORD_FIELDS(assets, errors)
};

}  // namespace Velmora
