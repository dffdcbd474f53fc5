/*
 * Builds the paths of downloaded files and the address of the platform's folder on the asset host.
 */
#include "Features/Common/Content/PathExtensions.h"

#include <algorithm>
#include <stdexcept>
#include <string_view>

namespace Tilvane::PathExtensions {

std::filesystem::path GetLocalRootPath(const Velmora::DataFolder& data) { return data.path / "Content"; }

std::filesystem::path GetLocalPath(const Velmora::DataFolder& data, const std::string& fileName,
                                   bool isAssetBundle) {
  const bool isPlain =
      !fileName.empty() && fileName.front() != '.' && std::ranges::none_of(fileName, [](char c) {
        // Where char is signed, the bytes of a non-ASCII name are negative and would pass for
        // control characters without the cast.
        return static_cast<unsigned char>(c) < ' ' || std::string_view("/\\:").contains(c);
      });
  if (!isPlain) throw std::invalid_argument("\"" + fileName + "\" is no name for a file.");
  return GetLocalRootPath(data) / (fileName + (isAssetBundle ? AssetBundleExtension : JsonExtension));
}

std::string GetContentRootUrl(const AssetHost& host) {
  // For "host//" the last other character is at 3, so 4 characters stay: "host". With nothing but
  // slashes npos + 1 wraps to 0, which leaves an empty base.
  const std::string base = host.url.substr(0, host.url.find_last_not_of('/') + 1);
  return base.empty() ? "" : base + "/tilvanes/" + Platform;
}

}  // namespace Tilvane::PathExtensions
