#pragma once

#include "Engine/Core/Format.h"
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
  std::string ToString() const { return "RequestContentInfo, content_key=" + contentKey + ", hash=" + hash; }
};

struct RequestContentData : AuthorizedRequest {
  std::string locale, platform;
  RequestContentInfo library, map;

  RECORD_FIELDS(locale, platform, library, map)
  std::string ToString() const {
    return Engine::Fill("RequestContentData, locale={0}, platform={1}\nlibrary={2}\nmap={3}", locale,
                        platform, library.ToString(), map.ToString());
  }
};

struct ResponseContentInfo {
  std::string hash, value;

  RECORD_FIELDS(hash, value)
  std::string ToString() const { return "hash: " + hash + ",  \n value: " + value; }
};

struct ResponseContentData {
  std::optional<ResponseContentInfo> library, map;

  RECORD_FIELDS(library, map)
  std::string ToString() const {
    return "Library: " + (library ? library->ToString() : "") + " \n Map: " + (map ? map->ToString() : "");
  }
};

// A downloaded asset bundle.
struct ResponseAssetData {
  std::string assetBundleBinary;
};

}  // namespace Velmora
