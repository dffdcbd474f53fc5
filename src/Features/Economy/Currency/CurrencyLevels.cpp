#include "Features/Economy/Currency/CurrencyLevels.h"

#include "Modules/Logging/LogManager.h"

namespace Tilvane {

int CurrencyLevels::GetCurrencyForTier(int tier) const {
  const auto& tiers = _config.Config().sourceLevels;
  if (tier >= 0 && tier < std::ssize(tiers)) return tiers[static_cast<std::size_t>(tier)].reward;
  Velmora::LogWrapperManager::GetLogger().Error("CurrencyCore couldn't find source levels for tier {0}",
                                                tier);
  return 0;
}

}  // namespace Tilvane
