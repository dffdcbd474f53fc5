#pragma once

#include <map>
#include <set>

namespace Tilvane {

enum class FeatureType { ThemeLevels, DailyLevels, Shop, League };
enum class FeatureStatus { Disabled, Active, Pending, UpdateAvailable };

constexpr bool IsUsable(FeatureStatus status) {
  return status == FeatureStatus::Active || status == FeatureStatus::UpdateAvailable;
}

// A feature that can be switched off. It registers itself when it initializes, and lives as long as the game.
class IFeature {
 public:
  virtual ~IFeature() = default;

  virtual FeatureType Type() const = 0;
  virtual FeatureStatus Status() const = 0;
  virtual void UpdateFeatureStatus() = 0;
};

// The registry of switchable features, which the main menu asks before it shows their buttons.
class FeatureStatusProvider {
 public:
  // False when that type is taken; the first registration stays.
  bool RegisterFeature(IFeature& feature);

  void RequestUpdateFeatureStatuses();

  // Refreshes the status first. Disabled for a feature that is not registered.
  FeatureStatus GetFeatureStatus(FeatureType type);

  // Does not refresh.
  std::set<IFeature*> GetFeatures(FeatureStatus status) const;

 private:
  std::map<FeatureType, IFeature*> _allFeatures;
};

}  // namespace Tilvane
