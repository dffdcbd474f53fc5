#pragma once

#include "Modules/Storage/DataFolder.h"

namespace Tilvane::PathExtensions {

// What servers call the device. Desktops get what phones get.
inline constexpr const char* Platform = "android";

// Where a download of that name is kept. Throws std::invalid_argument for anything but a plain file name: a
// server may have chosen it.
std::filesystem::path GetLocalPath(const Velmora::DataFolder& data, const std::string& fileName);

// Holds all of them.
std::filesystem::path GetLocalRootPath(const Velmora::DataFolder& data);

}  // namespace Tilvane::PathExtensions
