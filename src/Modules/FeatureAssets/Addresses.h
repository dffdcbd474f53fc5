#pragma once

#include <compare>
#include <string>
#include <string_view>

// How a variant of a feature and a field of a variant are named. All names are kept in lower case.
namespace Velmora {

struct AssetAddress;

struct VariantAddress {
  VariantAddress(std::string_view feature, std::string_view variant);

  // Reads "feature-variant"; the variant may have hyphens of its own. Throws std::invalid_argument.
  static VariantAddress Parse(std::string_view address);

  AssetAddress ToAssetAddress(std::string_view fieldName) const;
  std::string ToString() const { return variantName.empty() ? featureName : featureName + "-" + variantName; }
  auto operator<=>(const VariantAddress&) const = default;

  std::string featureName, variantName;
};

struct AssetAddress {
  AssetAddress(VariantAddress ofVariant, std::string_view field);

  // Reads "feature-variant-field". Throws std::invalid_argument.
  static AssetAddress Parse(std::string_view address);

  std::string ToString() const { return variant.featureName + "-" + variant.variantName + "-" + fieldName; }
  auto operator<=>(const AssetAddress&) const = default;

  VariantAddress variant;
  std::string fieldName;
};

}  // namespace Velmora
