#pragma once

#include "Features/Economy/Currency/CurrencyCore.h"
#include "Features/Economy/Currency/CurrencyDaily.h"
#include "Features/Economy/Currency/CurrencyHints.h"
#include "Features/Economy/Currency/CurrencyLevels.h"
#include "Features/Economy/Currency/CurrencyOverlayService.h"
#include "Features/Economy/Currency/CurrencyRV.h"
#include "Modules/Di/Switchable.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

// The one door to the coins. The remote switch is read once, at start-up; before that and while it is off,
// each part is its do-nothing twin. Ask for a part at each use.
class CurrencyService : public Velmora::IBootstrapInitialize {
 public:
  struct Parts {
    CurrencyCore& core;
    CurrencyDaily& daily;
    CurrencyFirstEnter& firstEnter;
    CurrencyHints& hints;
    CurrencyRV& rv;
    CurrencyLevels& levels;
    CurrencyOverlayService& overlay;
  };

  CurrencyService(const CurrencyDataConfigProvider& config, Parts& parts);

  Engine::Task<> Initialize() override;
  bool IsInit() const { return _isInit; }
  bool IsEnabled() const { return _isFeatureEnabledThisSession; }

  ICurrencyCore& Core() const { return *_core; }
  ICurrencyDaily& Daily() const { return *_daily; }
  ICurrencyHints& Hints() const { return *_hints; }
  ICurrencyRV& RV() const { return *_rv; }
  ICurrencyLevels& Levels() const { return *_levels; }
  ICurrencyOverlayService& OverlayService() const { return *_overlay; }

 private:
  bool IsDailyEnabled() const;

  const CurrencyDataConfigProvider& _config;
  Parts& _parts;
  bool _isInit = false;
  bool _isFeatureEnabledThisSession = false;
  Velmora::Switchable<ICurrencyCore> _core;
  Velmora::Switchable<ICurrencyDaily> _daily;
  Velmora::Switchable<ICurrencyHints> _hints;
  Velmora::Switchable<ICurrencyRV> _rv;
  Velmora::Switchable<ICurrencyLevels> _levels;
  Velmora::Switchable<ICurrencyOverlayService> _overlay;
};

}  // namespace Tilvane
