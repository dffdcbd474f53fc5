/*
 * Picks a tier and a percentage for each win. The tier comes from the configured starting list
 * while the player's count is inside it, then from the tiers missing in lastTiers; CreateWinStats
 * draws the percentage and records the tier.
 */
#include "Features/Modes/WinCount/WinStatsService.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Core/Saturate.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

namespace {

constexpr int BackupPercentLow = 60, BackupPercentHigh = 95;

}  // namespace

WinStats WinStatsService::GenerateWinStats() {
  // With three initial tiers, counts 0, 1 and 2 use the list and count 3 is the first random draw.
  const bool isPreassigned = _user.WinStatsNum() < std::ssize(_config.Config().initialTiers);
  const WinStats stats = isPreassigned ? GeneratePreassignedFakeStats() : GenerateRandomFakeStats();
  // Raised only after the draw, which uses the old count as its index.
  _user.IncrementWinStats();
  return stats;
}

WinStats WinStatsService::GeneratePreassignedFakeStats() {
  const int tier = _config.Config().initialTiers[_user.WinStatsNum()];
  Logger().Debug("WinStatsService returns preassigned tier {0} for level {1}", tier, _user.WinStatsNum());
  return CreateWinStats(tier);
}

WinStats WinStatsService::GenerateRandomFakeStats() {
  // With three tiers and lastTiers {2, 0, 1} nothing is left, so the record is cleared and all
  // three open again. The second list is empty only when no tiers are configured.
  if (GetAvailableRandomTiers().empty()) _user.UserData().winStatsData.lastTiers.clear();
  const std::vector<int> tiers = GetAvailableRandomTiers();
  if (tiers.empty()) {
    if (IsShowing()) Logger().Error("WinStatsService couldn't find any fake stats suitable");
    return GetBackupWinStats();
  }
  const int tier = tiers[_random.NextInt(0, static_cast<int>(tiers.size()))];
  Logger().Debug("WinStatsService returns random tier {0}", tier);
  return CreateWinStats(tier);
}

std::vector<int> WinStatsService::GetAvailableRandomTiers() {
  std::vector<int> tiers;
  for (int tier = 0; tier < std::ssize(_config.Config().tiers); ++tier) {
    if (std::ranges::count(_user.UserData().winStatsData.lastTiers, tier) == 0) tiers.push_back(tier);
  }
  return tiers;
}

WinStats WinStatsService::CreateWinStats(int tierIndex) {
  const auto& tiers = _config.Config().tiers;
  if (tierIndex < 0 || tierIndex >= std::ssize(tiers)) {
    Logger().Error("WinStatsService caught error while getting tier index, {0}", tierIndex);
    return GetBackupWinStats();
  }
  // A server may send the bounds in the wrong order.
  const auto [low, high] = std::minmax(tiers[tierIndex].rangeLow, tiers[tierIndex].rangeHigh);
  // NextInt excludes its upper bound, hence the 1, which saturates so that the largest int can't
  // overflow. Bounds 70 and 60 give 60 to 70.
  const int percent = _random.NextInt(low, Engine::AddSaturated(high, 1));
  _user.UserData().winStatsData.lastTiers.push_back(tierIndex);
  _user.Save();
  return {tierIndex, percent};
}

// Doesn't enter tier 0 in lastTiers, so a later draw can still pick it.
WinStats WinStatsService::GetBackupWinStats() {
  return {0, _random.NextInt(BackupPercentLow, BackupPercentHigh + 1)};
}

}  // namespace Tilvane
