/*
 * Tests how a goal of keys is shared out over levels. One test tries each pair from 0 to 60 for
 * count, sum and logging, and the other checks the first share over many seeds.
 */
#include <gmock/gmock.h>
#include <numeric>

#include "Engine/Core/Random.h"
#include "Features/Meta/ChestQuest/KeysDistribution.h"
#include "Support/ConsoleLines.h"

namespace Tilvane {
namespace {

using namespace testing;

TEST(KeysDistributionTest, EveryGoalOverEverySpanSumsToTheGoal) {
  ConsoleLines console;
  Engine::Random random;
  random.Seed(1);
  for (int keys = 0; keys <= 60; ++keys) {
    for (int levels = 0; levels <= 60; ++levels) {
      SCOPED_TRACE(Message() << keys << " keys, " << levels << " levels");
      const auto shares = GetKeysDistributionForLevels(levels, keys, KeysDistributionDeviation, random);
      // With fewer keys than levels there are only as many shares as keys, one key each, and that
      // is logged, as is a span of 0 levels.
      ASSERT_EQ(std::ssize(shares), std::min(keys, levels));
      ASSERT_THAT(shares, Each(Ge(1)));
      ASSERT_EQ(std::accumulate(shares.begin(), shares.end(), 0), levels > 0 ? keys : 0);
      ASSERT_EQ(console.Take().empty(), levels > 0 && keys >= levels);
    }
  }
}

TEST(KeysDistributionTest, TheFirstLevelCarriesMoreThanTheAverage) {
  Engine::Random random;
  for (int seed = 0; seed < 50; ++seed) {
    random.Seed(seed);
    // The average is 30 / 10 = 3, so the first level gets at least 4, and exactly 4 without
    // deviation.
    EXPECT_GE(GetKeysDistributionForLevels(10, 30, KeysDistributionDeviation, random).front(), 4);
    EXPECT_EQ(GetKeysDistributionForLevels(10, 30, 0, random).front(), 4);
  }
}

}  // namespace
}  // namespace Tilvane
