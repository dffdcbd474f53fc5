/*
 * Splits a number of keys at random over a number of levels. Each level first draws a share near
 * the average, and the first level is then raised above the largest draw. The draws rarely add up
 * to the wanted total, so single keys are added or taken away until they do.
 */
#include "Features/Meta/ChestQuest/KeysDistribution.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numeric>

#include "Engine/Core/Random.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

namespace {

// For 20 keys over 5 levels the average is 4, and a deviation of 0.25 gives shares from 3 to 5. A
// negative deviation counts as 0, and a share is never below 1.
int DrawShare(float average, float deviation, Engine::Random& random) {
  constexpr int Steps = 1 << 24;  // as many as a float tells apart
  const float r = static_cast<float>(random.NextInt(0, Steps)) / Steps;
  const float change = (2 * r - 1) * std::max(deviation, 0.0f);
  return std::max(static_cast<int>(std::lrint(average + average * change)), 1);
}

// Any later level with a key to spare, or else the first.
int ChooseGiver(const std::vector<int>& shares, Engine::Random& random) {
  std::vector<int> givers;
  for (int level = 1; level < std::ssize(shares); ++level) {
    if (shares[level] > 1) givers.push_back(level);
  }
  return givers.empty() ? 0 : givers[random.NextInt(0, static_cast<int>(givers.size()))];
}

}  // namespace

std::vector<int> GetKeysDistributionForLevels(int levels, int keys, float deviation, Engine::Random& random) {
  Velmora::ILogger& logger = Logger();
  if (levels < 1) logger.Error("GetKeysDistributionForLevels levels count must be more than 0");
  if (keys < levels) {
    logger.Error("GetKeysDistributionForLevels keys count must be more than levels count{0}{1}", levels,
                 keys);
  }
  // With no more levels than keys, every level can have its one key.
  levels = std::min(levels, keys);
  if (levels < 1) return {};
  if (levels == 1) return {keys};

  std::vector<int> shares(levels);
  for (int& share : shares)
    share = DrawShare(static_cast<float>(keys) / static_cast<float>(levels), deviation, random);
  shares.front() = std::ranges::max(shares) + 1;

  // Draws of 4, 3, 5, 4, 3 become 6, 3, 5, 4, 3, which is 21 for 20 keys, so one later level gives
  // a key back. While there is an excess, some level holds more than one key, so no share falls to
  // 0.
  std::int64_t excess = std::accumulate(shares.begin(), shares.end(), std::int64_t{0}) - keys;
  for (; excess < 0; ++excess) ++shares[random.NextInt(0, levels)];
  for (; excess > 0; --excess) --shares[ChooseGiver(shares, random)];

  std::string lines;
  for (const int share : shares) lines += "\n" + std::to_string(share);
  logger.Debug("GetKeysDistributionForLevels distributed keys amount = {0}{1}", keys, lines);
  return shares;
}

}  // namespace Tilvane
