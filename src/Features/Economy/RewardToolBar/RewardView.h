#pragma once

#include "Engine/Scene/Component.h"
#include "Features/Common/Config/Sections/Rewards.h"

namespace Tilvane {

// One reward: its icon and its amount.
class RewardView : public Engine::Component {
 public:
  // False, with nothing changed, when the reward's type has no icon.
  bool TrySetupReward(const Config::RewardData& reward, bool useLabel);
};

}  // namespace Tilvane
