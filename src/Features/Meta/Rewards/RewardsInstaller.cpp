/*
 * Registers the reward classes with the container. RewardService asks RewardProcessorProvider for
 * processors, and that one asks RewardBoosterStatusProvider which hints are on.
 */
#include "Features/Meta/Rewards/RewardsInstaller.h"

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Rewards/RewardProcessorProvider.h"
#include "Features/Meta/Rewards/RewardService.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"

namespace Tilvane {

void RewardsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<RewardBoosterStatusProvider>();
  builder.Single<RewardProcessorProvider>();
  builder.Single<RewardService>();
}

}  // namespace Tilvane
