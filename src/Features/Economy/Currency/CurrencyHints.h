#pragma once

#include <optional>

#include "Features/Economy/Currency/CurrencyCore.h"

namespace Tilvane {

// Hints for coins, and for the videos of those who are short of coins.
class ICurrencyHints {
 public:
  virtual ~ICurrencyHints() = default;

  virtual bool IsEnabled() const = 0;  // there are coins in this run
  virtual bool TryUseRV() = 0;         // counts a video that is about to be shown
  virtual bool IsHintRVEnabled() const = 0;
  virtual bool IsRVAvailable() const = 0;  // today's videos are not used up
  bool IsVideoOffered() const { return IsHintRVEnabled() && IsRVAvailable(); }
  virtual int GetPrice(CurrencySinkPreset hint) const = 0;
  virtual bool CanAfford(CurrencySinkPreset hint) const = 0;
  virtual Record::UserResourceBalanceChangeInfo Purchase(CurrencySinkPreset hint) = 0;
};

// When the player first bought something. Hint videos end on the day after.
class IFirstPurchase {
 public:
  virtual ~IFirstPurchase() = default;
  virtual std::optional<Velmora::DateTime> FirstPurchaseTime() const = 0;
};

class CurrencyHints : public ICurrencyHints {
 public:
  CurrencyHints(ICurrencyCore& core, const CurrencyDataConfigProvider& config, UserDataProvider& user,
                const IFirstPurchase& purchase)
      : _core(core), _config(config), _user(user), _purchase(purchase) {}

  bool IsEnabled() const override { return true; }
  bool TryUseRV() override;
  bool IsHintRVEnabled() const override { return _config.Config().enableHintRV; }
  bool IsRVAvailable() const override;
  int GetPrice(CurrencySinkPreset hint) const override { return _core.GetNumberFor(hint); }
  bool CanAfford(CurrencySinkPreset hint) const override { return _core.CanAfford(hint); }
  Record::UserResourceBalanceChangeInfo Purchase(CurrencySinkPreset hint) override {
    return _core.Spend(hint);
  }

 private:
  ICurrencyCore& _core;
  const CurrencyDataConfigProvider& _config;
  UserDataProvider& _user;
  const IFirstPurchase& _purchase;
};

// Without coins every hint beyond the stock is for a video.
class CurrencyHintsNull : public ICurrencyHints {
 public:
  bool IsEnabled() const override { return false; }
  bool TryUseRV() override { return true; }
  bool IsHintRVEnabled() const override { return false; }
  bool IsRVAvailable() const override { return false; }
  int GetPrice(CurrencySinkPreset) const override { return 0; }
  bool CanAfford(CurrencySinkPreset) const override { return false; }
  Record::UserResourceBalanceChangeInfo Purchase(CurrencySinkPreset) override { return {}; }
};

}  // namespace Tilvane
