#pragma once

#include "Modules/Assets/AssetsLoader.h"
#include "Modules/FeatureAssets/Addresses.h"
#include "Modules/FeatureAssets/FeatureAsset.h"

// What to give IAssetsLoaderService for a variant that is registered in IFeatureAssetCatalog.
namespace Velmora {

inline constexpr const char* FeatureVariantKind = "feature variant";
inline constexpr const char* FeatureAssetKind = "feature asset";

// The feature asset itself.
template <class TFeature>
struct FeatureVariantReference : AssetReference {
  explicit FeatureVariantReference(std::string_view variant)
      : AssetReference{FeatureVariantKind, VariantAddress(GetFeatureName<TFeature>(), variant).ToString()} {}
};

// The asset or the scene in one of its fields.
template <class TFeature>
struct FeatureAssetReference : AssetReference {
  FeatureAssetReference(std::string_view variant, std::string_view field)
      : AssetReference{FeatureAssetKind,
                       AssetAddress({GetFeatureName<TFeature>(), variant}, field).ToString()} {}
};

}  // namespace Velmora
