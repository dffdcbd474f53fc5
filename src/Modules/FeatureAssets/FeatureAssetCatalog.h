#pragma once

#include <map>

#include "Modules/FeatureAssets/Addresses.h"
#include "Modules/FeatureAssets/FeatureAsset.h"

namespace Velmora {

class FeatureAssetException : public std::runtime_error {
 public:
  FeatureAssetException(const VariantAddress& address, const std::string& message)
      : std::runtime_error(message), feature(address.featureName), variant(address.variantName) {}

  const std::string feature, variant;
};

struct FeatureAssetCatalogEntry {
  std::string feature, variant;
  std::string key;  // under which the asset service knows the variant's bundle
};

// Where a feature registers its variants before it loads them.
class IFeatureAssetCatalog {
 public:
  virtual ~IFeatureAssetCatalog() = default;

  // Returns false, and changes nothing, when the variant has a key already.
  virtual bool TryRegister(const FeatureAssetCatalogEntry& entry) = 0;
  virtual void Register(const FeatureAssetCatalogEntry& entry) = 0;

  template <class TFeature>
  bool TryRegister(std::string variant, std::string key) {
    return TryRegister({GetFeatureName<TFeature>(), std::move(variant), std::move(key)});
  }
  template <class TFeature>
  void Register(std::string variant, std::string key) {
    Register({GetFeatureName<TFeature>(), std::move(variant), std::move(key)});
  }
};

class FeatureAssetCatalog : public IFeatureAssetCatalog {
 public:
  bool TryRegister(const FeatureAssetCatalogEntry& entry) override {
    return _entries.try_emplace({entry.feature, entry.variant}, entry.key).second;
  }
  void Register(const FeatureAssetCatalogEntry& entry) override {
    _entries[{entry.feature, entry.variant}] = entry.key;
  }

  // The variant's key. Throws FeatureAssetException when it has none.
  const std::string& GetEntry(const VariantAddress& address) const;

 private:
  std::map<VariantAddress, std::string> _entries;
};

}  // namespace Velmora
