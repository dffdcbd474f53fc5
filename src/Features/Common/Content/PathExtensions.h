#pragma once

#include "Modules/Storage/DataFolder.h"

namespace Tilvane::PathExtensions {

// The platform name sent to servers. Desktops get the same content as phones.
inline constexpr const char* Platform = "android";

// The path of the download with that name. Throws std::invalid_argument for anything but a plain file name,
// since the name may come from a server.
std::filesystem::path GetLocalPath(const Velmora::DataFolder& data, const std::string& fileName);

// The folder of all downloads.
std::filesystem::path GetLocalRootPath(const Velmora::DataFolder& data);

}  // namespace Tilvane::PathExtensions
