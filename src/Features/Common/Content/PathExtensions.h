#pragma once

#include "Modules/Storage/DataFolder.h"

namespace Tilvane {

// The server of the icon packs and fonts, a build setting.
struct AssetHost {
  explicit AssetHost(std::string address = {}) : url(std::move(address)) {}
  std::string url;  // empty for a game without one
};

}  // namespace Tilvane

namespace Tilvane::PathExtensions {

// The platform name sent to servers. Desktops get the same content as phones.
inline constexpr const char* Platform = "android";
inline constexpr const char* JsonExtension = ".json";
inline constexpr const char* AssetBundleExtension = ".bundle";

// The path of a stored icon pack, or else of a stored text. Throws std::invalid_argument for anything but a
// plain file name, since the name may come from a server.
std::filesystem::path GetLocalPath(const Velmora::DataFolder& data, const std::string& fileName,
                                   bool isAssetBundle);

// The address of this platform's folder on the host, without a slash at its end. Empty without a host.
std::string GetContentRootUrl(const AssetHost& host);

// The folder of all downloads.
std::filesystem::path GetLocalRootPath(const Velmora::DataFolder& data);

}  // namespace Tilvane::PathExtensions
