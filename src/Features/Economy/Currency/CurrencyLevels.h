#pragma once

#include "Features/Common/Config/ConfigProviders.h"

namespace Tilvane {

// What a won level pays.
class ICurrencyLevels {
 public:
  virtual ~ICurrencyLevels() = default;
  virtual int GetCurrencyForTier(int tier) const = 0;  // by tier of the win statistics; 0 for an unknown one
};

class CurrencyLevels : public ICurrencyLevels {
 public:
  explicit CurrencyLevels(const CurrencyDataConfigProvider& config) : _config(config) {}
  int GetCurrencyForTier(int tier) const override;

 private:
  const CurrencyDataConfigProvider& _config;
};

class CurrencyLevelsNull : public ICurrencyLevels {
 public:
  int GetCurrencyForTier(int) const override { return 0; }
};

}  // namespace Tilvane
