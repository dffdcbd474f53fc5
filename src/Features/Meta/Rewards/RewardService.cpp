/*
 * Filters and grants rewards through the map of active processors. Listing and collecting each ask
 * for a fresh map, so a reward that was listed is still refused if its feature has gone off in
 * between. The processors only change the record, and saving it is done here.
 */
#include "Features/Meta/Rewards/RewardService.h"

#include "Engine/Core/EnumName.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Rewards/RewardProcessorProvider.h"

namespace Tilvane {

std::vector<RewardData> RewardService::GetRewardContainerList(std::span<const RewardData> rewards) const {
  const auto processors = _rewardProcessorProvider.GetActiveRewardProcessors();
  std::vector<RewardData> available;
  for (const RewardData& reward : rewards) {
    if (processors.contains(reward.rewardType)) available.push_back(reward);
  }
  return available;
}

void RewardService::CollectReward(const RewardData& reward, bool useSave) {
  Velmora::ILogger& logger = Logger();
  const std::string type = Engine::NameOf(reward.rewardType);
  const auto processors = _rewardProcessorProvider.GetActiveRewardProcessors();
  const auto processor = processors.find(reward.rewardType);
  if (processor == processors.end()) {
    logger.Information("Collect Reward failed, no processor for type: {0}", type);
    // Returns before the save, even with useSave, as nothing has changed.
    return;
  }
  processor->second(reward.rewardAmount);
  logger.Information("Collected reward: {0} {1}", type, reward.rewardAmount);
  if (useSave) _user.Save();
}

void RewardService::CollectRewards(std::span<const RewardData> rewards) {
  // The single save waits until the loop is over. It also follows when the span is empty or some
  // rewards were refused.
  for (const RewardData& reward : rewards) CollectReward(reward, false);
  _user.Save();
}

}  // namespace Tilvane
