#pragma once

#include "Engine/Core/Signal.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/User/CurrencyData.h"

namespace Tilvane {

class UserDataProvider;

// The player's coins. Every change saves the player's record, so mark a reward as paid just before the call,
// with no wait in between.
class ICurrencyCore {
 public:
  virtual ~ICurrencyCore() = default;

  Engine::Signal<int, int> BalanceChanged;  // the old and the new total

  virtual int Balance() const = 0;
  virtual bool CanAfford(CurrencySinkPreset sink) const = 0;

  // A negative amount is refused. The balance stops at the largest int.
  bool AddFromChest(int num) { return Grant(num, Part::Free); }
  bool AddFromLeague(int num) { return Grant(num, Part::Free); }
  bool AddFromLevel(int num) { return Grant(num, Part::Free); }
  bool AddFromShop(int num) { return Grant(num, Part::Paid); }
  bool AddFromRewardProcessor(int num) { return Grant(num, Part::Free); }
  bool AddFromSpecialOffer(int num) { return Grant(num, Part::Paid); }

  // False when the source is configured to give nothing.
  virtual bool Add(CurrencySourcePreset source) = 0;
  // Paid coins go first. A price of 0 is valid and changes nothing.
  virtual Record::UserResourceBalanceChangeInfo Spend(CurrencySinkPreset sink) = 0;

  // Negative, with an error in the log, when the configuration has no valid amount.
  virtual int GetNumberForLeague(int tier) const = 0;
  virtual int GetSourceRace(int position) const = 0;
  virtual int GetNumberFor(CurrencySourcePreset source) const = 0;
  virtual int GetNumberFor(CurrencySinkPreset sink) const = 0;

 protected:
  enum class Part { Paid, Free };

 private:
  virtual bool Grant(int num, Part part) = 0;
};

class CurrencyCore : public ICurrencyCore {
 public:
  CurrencyCore(const CurrencyDataConfigProvider& config, UserDataProvider& user)
      : _config(config), _user(user) {}

  int Balance() const override { return Coins().Balance(); }
  bool CanAfford(CurrencySinkPreset sink) const override;
  bool Add(CurrencySourcePreset source) override;
  Record::UserResourceBalanceChangeInfo Spend(CurrencySinkPreset sink) override;
  int GetNumberForLeague(int tier) const override;
  int GetSourceRace(int position) const override;
  int GetNumberFor(CurrencySourcePreset source) const override;
  int GetNumberFor(CurrencySinkPreset sink) const override;

 private:
  bool Grant(int num, Part part) override;
  Record::UserResource& Coins() const;
  void Commit(int oldBalance);

  const CurrencyDataConfigProvider& _config;
  UserDataProvider& _user;
};

class CurrencyCoreNull : public ICurrencyCore {
 public:
  int Balance() const override { return 0; }
  bool CanAfford(CurrencySinkPreset) const override { return false; }
  bool Add(CurrencySourcePreset) override { return false; }
  Record::UserResourceBalanceChangeInfo Spend(CurrencySinkPreset) override { return {}; }
  int GetNumberForLeague(int) const override { return 0; }
  int GetSourceRace(int) const override { return 0; }
  int GetNumberFor(CurrencySourcePreset) const override { return 0; }
  int GetNumberFor(CurrencySinkPreset) const override { return 0; }

 private:
  bool Grant(int, Part) override { return false; }
};

}  // namespace Tilvane
