#include "Modules/FeatureAssets/Addresses.h"

#include <stdexcept>

#include "Engine/Text/Letters.h"

namespace Velmora {

VariantAddress::VariantAddress(std::string_view feature, std::string_view variant)
    : featureName(Engine::ToLower(feature)), variantName(Engine::ToLower(variant)) {}

VariantAddress VariantAddress::Parse(std::string_view address) {
  constexpr auto None = std::string_view::npos;
  if (address.find_first_not_of(" \t\r\n") == None)
    throw std::invalid_argument("Address cannot be null or empty.");
  const auto feature = address.find_first_not_of('-');
  const auto hyphen = address.find('-', feature);
  const auto variant = address.find_first_not_of('-', hyphen);
  if (variant == None) {
    throw std::invalid_argument("Invalid VariantAddress format. Expected format: 'FeatureName-Variant'.");
  }
  return {address.substr(feature, hyphen - feature), address.substr(variant)};
}

AssetAddress VariantAddress::ToAssetAddress(std::string_view fieldName) const { return {*this, fieldName}; }

AssetAddress::AssetAddress(VariantAddress ofVariant, std::string_view field)
    : variant(std::move(ofVariant)), fieldName(Engine::ToLower(field)) {}

AssetAddress AssetAddress::Parse(std::string_view address) {
  const auto hyphen = address.rfind('-');
  return {VariantAddress::Parse(address.substr(0, hyphen)), address.substr(hyphen + 1)};
}

}  // namespace Velmora
