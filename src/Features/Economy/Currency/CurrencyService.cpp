/*
 * Hands out either the real coin parts or their do-nothing twins. The constructor gives each
 * switchable part a condition, and Initialize settles it by copying the config switch once, so it
 * has to run before the coins can do anything.
 */
#include "Features/Economy/Currency/CurrencyService.h"

#include "Features/Economy/Currency/CurrencyOverlay.h"

namespace Tilvane {

CurrencyService::CurrencyService(const CurrencyDataConfigProvider& config, Parts& parts)
    : _config(config),
      _parts(parts),
      _core(parts.core, std::make_unique<CurrencyCoreNull>(), [this] { return IsEnabled(); }),
      _daily(parts.daily, std::make_unique<CurrencyDailyNull>(), [this] { return IsDailyEnabled(); }),
      _hints(parts.hints, std::make_unique<CurrencyHintsNull>(), [this] { return IsEnabled(); }),
      _rv(parts.rv, std::make_unique<CurrencyRVNull>(), [this] { return IsEnabled(); }),
      _levels(parts.levels, std::make_unique<CurrencyLevelsNull>(), [this] { return IsEnabled(); }),
      _overlay(parts.overlay, std::make_unique<CurrencyOverlayServiceNull>(),
               [this] { return IsEnabled(); }) {}

Engine::Task<> CurrencyService::Initialize() {
  _isInit = true;
  // Must be set before IsEnabled and OverlayService are asked below, or both would answer as if
  // coins were off.
  _isFeatureEnabledThisSession = _config.Config().enabled;
  if (IsEnabled()) {
    _parts.firstEnter.ProcessFirstEnter();
    // Goes to the real part directly, so it also runs when only the daily reward is switched off.
    _parts.daily.CorrectStoredDate();
    // Without an overlay the coins stay enabled.
    if (CurrencyOverlay* overlay = co_await OverlayService().LoadScreenAssetAsync())
      overlay->Initialize(*this);
  }
}

// Unlike the session switch, the daily settings are read from the config at each call. A reward of
// 0 counts as off.
bool CurrencyService::IsDailyEnabled() const {
  return IsEnabled() && _config.Config().enableDailyReward && _config.Config().sourceDailyReward > 0;
}

}  // namespace Tilvane
