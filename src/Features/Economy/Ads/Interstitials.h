#pragma once

#include <optional>

#include "Engine/Async/TaskScope.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"

namespace Tilvane {

class IConfigsProvider;

// Shows interstitials. One that fails is logged, and the game goes on.
class Interstitials {
 public:
  Interstitials(IAdsServiceFacade& ads, const IConfigsProvider& configs) : _ads(ads), _configs(configs) {}

  // Between levels: nothing is shown until the player is past the minimum level for ads. By default levels
  // and trivia both count; a mode that goes by its own levels alone gives the player's level there.
  Engine::Task<> TryShow(AdsShowPayload ad, std::optional<int> level = std::nullopt);

  // The same without waiting. The ad outlives the caller.
  void TryStart(AdsShowPayload ad, std::optional<int> level = std::nullopt) {
    _running.Start(TryShow(std::move(ad), level));
  }

  // Within a level, when IsInLevelAdsAvailable has allowed it.
  Engine::Task<> Show(AdsShowPayload ad);

 private:
  IAdsServiceFacade& _ads;
  const IConfigsProvider& _configs;
  Engine::TaskScope _running;
};

}  // namespace Tilvane
