/*
 * Registers two features of the same type and follows which one the status provider keeps and when
 * it refreshes the status. The feature here takes over its next status on a refresh, so its value
 * tells whether one has happened.
 */
#include <gmock/gmock.h>

#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"

namespace Tilvane {
namespace {

struct Shop : IFeature {
  FeatureType Type() const override { return FeatureType::Shop; }
  FeatureStatus Status() const override { return status; }
  void UpdateFeatureStatus() override { status = next; }

  FeatureStatus status = FeatureStatus::Pending, next = FeatureStatus::Active;
};

TEST(FeatureStatusProviderTest, TheFirstRegistrationStaysAndOnlyAskingByTypeRefreshes) {
  FeatureStatusProvider features;
  Shop shop, second;
  EXPECT_EQ(features.GetFeatureStatus(FeatureType::Shop), FeatureStatus::Disabled);
  EXPECT_TRUE(features.RegisterFeature(shop));
  EXPECT_FALSE(features.RegisterFeature(second));
  // Listing by status does not refresh: Pending is still found here, though Active is waiting in
  // next.
  EXPECT_THAT(features.GetFeatures(FeatureStatus::Pending), testing::ElementsAre(&shop));
  EXPECT_EQ(features.GetFeatureStatus(FeatureType::Shop), FeatureStatus::Active);

  shop.next = FeatureStatus::UpdateAvailable;
  features.RequestUpdateFeatureStatuses();
  EXPECT_THAT(features.GetFeatures(FeatureStatus::UpdateAvailable), testing::ElementsAre(&shop));
}

}  // namespace
}  // namespace Tilvane
