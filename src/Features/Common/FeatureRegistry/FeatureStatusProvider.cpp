/*
 * Keeps non-owning pointers to features by type and answers questions about their status.
 */
#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"

namespace Tilvane {

bool FeatureStatusProvider::RegisterFeature(IFeature& feature) {
  // emplace leaves an existing entry alone, and second tells whether this feature was stored.
  return _allFeatures.emplace(feature.Type(), &feature).second;
}

void FeatureStatusProvider::RequestUpdateFeatureStatuses() {
  for (const auto& [type, feature] : _allFeatures) feature->UpdateFeatureStatus();
}

FeatureStatus FeatureStatusProvider::GetFeatureStatus(FeatureType type) {
  const auto found = _allFeatures.find(type);
  if (found == _allFeatures.end()) return FeatureStatus::Disabled;
  found->second->UpdateFeatureStatus();
  return found->second->Status();
}

// The set is ordered by pointer, so its order says nothing about the feature types.
std::set<IFeature*> FeatureStatusProvider::GetFeatures(FeatureStatus status) const {
  std::set<IFeature*> features;
  for (const auto& [type, feature] : _allFeatures) {
    if (feature->Status() == status) features.insert(feature);
  }
  return features;
}

}  // namespace Tilvane
