#pragma once

#include <vector>

namespace Engine {
class Random;
}

namespace Tilvane {

inline constexpr float KeysDistributionDeviation = 0.25f;

// How many keys each level carries: about the average, at least one, and more in the first level. The sum is
// `keys`. There are never more levels than keys, so the list is empty without either.
std::vector<int> GetKeysDistributionForLevels(int levels, int keys, float deviation, Engine::Random& random);

}  // namespace Tilvane
