#pragma once

#include <span>
#include <vector>

#include "Features/Common/Config/Sections/Rewards.h"

namespace Tilvane {

class RewardProcessorProvider;
class UserDataProvider;

using Config::RewardData;
using Config::RewardType;

// Grants configured rewards. A reward whose feature is off is neither listed nor granted.
class RewardService {
 public:
  RewardService(RewardProcessorProvider& processors, UserDataProvider& user)
      : _rewardProcessorProvider(processors), _user(user) {}

  // The rewards that the player can get now, in their order.
  std::vector<RewardData> GetRewardContainerList(std::span<const RewardData> rewards) const;

  void CollectReward(const RewardData& reward, bool useSave);
  void CollectRewards(std::span<const RewardData> rewards);  // saves

 private:
  RewardProcessorProvider& _rewardProcessorProvider;
  UserDataProvider& _user;
};

}  // namespace Tilvane
