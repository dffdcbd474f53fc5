#pragma once

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/User/CurrencyData.h"

namespace Tilvane {

// Sells hints for coins, and offers rewarded videos to players who can't afford one.
class ICurrencyHints {
 public:
  virtual ~ICurrencyHints() = default;

  virtual bool IsEnabled() const = 0;  // the coin feature is on in this run
  virtual bool IsVideoOffered() const = 0;
  virtual bool TryUseRV() = 0;  // counts a video that is about to be shown
  virtual int GetPrice(CurrencySinkPreset hint) const = 0;
  virtual bool CanAfford(CurrencySinkPreset hint) const = 0;
  virtual Record::UserResourceBalanceChangeInfo Purchase(CurrencySinkPreset hint) = 0;
};

// With coins switched off, every hint beyond the stock costs a video.
class CurrencyHintsNull : public ICurrencyHints {
 public:
  bool IsEnabled() const override { return false; }
  bool IsVideoOffered() const override { return false; }
  bool TryUseRV() override { return true; }
  int GetPrice(CurrencySinkPreset) const override { return 0; }
  bool CanAfford(CurrencySinkPreset) const override { return false; }
  Record::UserResourceBalanceChangeInfo Purchase(CurrencySinkPreset) override { return {}; }
};

}  // namespace Tilvane
