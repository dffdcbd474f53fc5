/*
 * Reads a levels asset from JSON and turns its sprite names into full addresses.
 */
#include "Features/Common/DynamicAssets/LevelsDynamicAsset.h"

namespace Tilvane {

std::unique_ptr<LevelsConfig> LevelsConfig::Load(const Engine::AssetSource& source,
                                                 const std::string& address) {
  auto config = std::make_unique<LevelsConfig>();
  if (!Velmora::FromRecordJson(source.catalog.ReadText(address), *config)) {
    throw std::runtime_error("There are no levels at the address \"" + address + "\".");
  }
  // For "a/b/levels" this is "a/b/". Without a slash, rfind gives npos, which wraps to 0 when 1 is
  // added, so the folder is empty.
  const std::string folder = address.substr(0, address.rfind('/') + 1);
  for (LevelConfig& level : config->levels) {
    for (CellConfig& cell : level.cells) {
      if (!cell.sprite.empty()) cell.sprite.insert(0, folder);
    }
  }
  return config;
}

}  // namespace Tilvane
