/*
 * Defines how callers ask about coins for videos and use them up, with a real version over the
 * user data and a do-nothing twin. In the real one the queries and Use share one record, and
 * IsAvailable and UpdateTimers aren't const because they may rewrite it.
 */
#pragma once

#include <string>

#include "Features/Economy/Currency/CurrencyCore.h"

namespace Tilvane {

// Coins for rewarded videos. Their number is limited within a window that every use starts anew.
// CurrencyRVMediator shows the video.
class ICurrencyRV {
 public:
  virtual ~ICurrencyRV() = default;

  // The config switch alone; it says nothing about the limit.
  virtual bool IsGameButtonEnabled() const = 0;
  // More than a query: it may reset the count and save. With the button limits off it is true
  // whatever the count.
  virtual bool IsAvailable() = 0;
  virtual Velmora::DateTime ResetTime() const = 0;
  // Zero once the window is over, not negative.
  virtual Velmora::Ticks ResetTimeLeft() const = 0;
  virtual std::string ResetTimeText() const = 0;  // "27:05:09"
  virtual int RewardNum() const = 0;
  // Does nothing while no video has been used, and saves only when the date or the count was
  // changed.
  virtual void UpdateTimers() = 0;
  virtual void Use() = 0;  // counts a watched video and pays for it
};

// Holds references only, so the core, the config and the user data must outlive it.
class CurrencyRV : public ICurrencyRV {
 public:
  CurrencyRV(ICurrencyCore& core, const CurrencyDataConfigProvider& config, UserDataProvider& user)
      : _core(core), _config(config), _user(user) {}

  bool IsGameButtonEnabled() const override { return _config.Config().enableRVButton; }
  bool IsAvailable() override;
  Velmora::DateTime ResetTime() const override;
  Velmora::Ticks ResetTimeLeft() const override;
  std::string ResetTimeText() const override;
  // Asks for the same source that Use adds, so the offer and the payment go by one preset.
  int RewardNum() const override { return _core.GetNumberFor(CurrencySourcePreset::RV); }
  void UpdateTimers() override;
  void Use() override;

 private:
  Record::CurrencyData& Data() const;

  ICurrencyCore& _core;
  const CurrencyDataConfigProvider& _config;
  UserDataProvider& _user;
};

// Stands in while coins are switched off, so callers need no null check.
class CurrencyRVNull : public ICurrencyRV {
 public:
  bool IsGameButtonEnabled() const override { return false; }
  bool IsAvailable() override { return false; }
  Velmora::DateTime ResetTime() const override { return {std::chrono::local_time<Velmora::Ticks>::max()}; }
  // The longest time instead of zero, so a countdown doesn't look finished.
  Velmora::Ticks ResetTimeLeft() const override { return Velmora::Ticks::max(); }
  std::string ResetTimeText() const override { return {}; }
  int RewardNum() const override { return 0; }
  void UpdateTimers() override {}
  void Use() override {}
};

}  // namespace Tilvane
