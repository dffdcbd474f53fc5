#pragma once

#include <filesystem>

namespace Velmora {

// Where the device keeps the game's own files.
struct DataFolder {
  std::filesystem::path path;
};

}  // namespace Velmora
