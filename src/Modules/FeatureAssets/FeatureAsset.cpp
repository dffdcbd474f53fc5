#include "Modules/FeatureAssets/FeatureAsset.h"

#include "Engine/Text/Letters.h"

namespace Velmora {

const FeatureClass& FeatureClasses::Get(const std::string& featureName) const {
  for (const FeatureClass& row : _rows) {
    if (Engine::ToLower(row.name) == featureName) return row;
  }
  throw std::runtime_error("There is no feature class \"" + featureName + "\".");
}

}  // namespace Velmora
