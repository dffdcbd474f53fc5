#pragma once

#include <filesystem>

namespace Velmora {

// The folder of the game's persistent files.
struct DataFolder {
  std::filesystem::path path;
};

}  // namespace Velmora
