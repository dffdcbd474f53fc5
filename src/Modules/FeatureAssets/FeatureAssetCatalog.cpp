#include "Modules/FeatureAssets/FeatureAssetCatalog.h"

#include "Engine/Core/Format.h"

namespace Velmora {

const std::string& FeatureAssetCatalog::GetEntry(const VariantAddress& address) const {
  if (const auto found = _entries.find(address); found != _entries.end()) return found->second;
  throw FeatureAssetException(
      address, Engine::Fill(R"(No key found for feature "{0}" with variant "{1}" in catalog. )"
                            R"(Register asset-service key in "IFeatureAssetCatalog" before load assets. )"
                            R"(Or use "DynamicAssetsConfig" for automatic registration)",
                            address.featureName, address.variantName));
}

}  // namespace Velmora
