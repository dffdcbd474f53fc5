/*
 * Pins the random numbers to exact values, so a change to the generator that would alter seeded
 * results is noticed, and checks the limits of a range.
 */
#include <algorithm>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <limits>
#include <vector>

#include "Engine/Core/Random.h"

namespace Engine {
namespace {

TEST(RandomTest, TheSeedDecidesEverything) {
  Random random;
  // The sign of a seed does not count: both give the same numbers.
  for (const int seed : {5, -5}) {
    random.Seed(seed);
    std::vector<int> numbers(8);
    std::ranges::generate(numbers, [&] { return random.NextInt(0, 1000); });
    EXPECT_THAT(numbers, testing::ElementsAre(152, 13, 769, 657, 49, 332, 635, 250));
  }
  random.Seed(5);
  EXPECT_EQ(random.NextGuid(), "54cf85dd-9699-848f-273b-4cf2618b2ff3");
}

TEST(RandomTest, StaysInItsRange) {
  using Limits = std::numeric_limits<int>;
  Random random;
  // The smallest int has no positive counterpart in an int, so dropping its sign needs care.
  random.Seed(Limits::min());
  EXPECT_EQ(random.NextInt(5, 5), 5);
  EXPECT_EQ(random.NextInt(0, 1000), 848);
  EXPECT_THROW(random.NextInt(6, 5), std::out_of_range);
  // This range is 4294967295 wide, more than an int holds. Its upper end is excluded.
  for (int i = 0; i < 1000; ++i) EXPECT_LT(random.NextInt(Limits::min(), Limits::max()), Limits::max());
}

}  // namespace
}  // namespace Engine
