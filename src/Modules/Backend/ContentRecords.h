#pragma once

#include "Modules/Backend/AuthorizedRequest.h"

// What the game and the backend tell each other about levels.
namespace Velmora {

struct RequestContentInfo {
  std::string contentKey;
  std::string hash = {};  // of the text that the device has under that name, if any

  void Fields(auto& field) {
    field("content_key", contentKey);
    field("hash", hash);
  }
};

struct RequestContentData : AuthorizedRequest {
  std::string locale, platform;
  RequestContentInfo library, map;

  RECORD_FIELDS(locale, platform, library, map)
};

struct ResponseContentInfo {
  std::string hash, value;

  RECORD_FIELDS(hash, value)
};

struct ResponseContentData {
  std::optional<ResponseContentInfo> library, map;

  RECORD_FIELDS(library, map)
};

// A downloaded asset bundle.
struct ResponseAssetData {
  std::string assetBundleBinary;
};

}  // namespace Velmora
