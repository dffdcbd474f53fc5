/*
 * Reads a won level's reward from the configured list by index: with three entries tiers 0 to 2
 * are valid, others log an error.
 */
#include "Features/Economy/Currency/CurrencyLevels.h"

#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

int CurrencyLevels::GetCurrencyForTier(int tier) const {
  const auto& tiers = _config.Config().sourceLevels;
  if (tier >= 0 && tier < std::ssize(tiers)) return tiers[static_cast<std::size_t>(tier)].reward;
  Logger().Error("CurrencyCore couldn't find source levels for tier {0}", tier);
  return 0;
}

}  // namespace Tilvane
