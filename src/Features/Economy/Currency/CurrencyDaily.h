#pragma once

namespace Tilvane {

class ICurrencyCore;
class UserDataProvider;

// The gift of coins that every calendar day brings.
class ICurrencyDaily {
 public:
  virtual ~ICurrencyDaily() = default;

  virtual int RewardNum() const = 0;
  virtual bool IsRewardAvailable() const = 0;
  virtual bool RewardDaily() = 0;  // pays and marks today in one save; false when no gift is due
  virtual void MarkTodayAsComplete(bool save) = 0;
};

class CurrencyDaily : public ICurrencyDaily {
 public:
  CurrencyDaily(ICurrencyCore& core, UserDataProvider& user) : _core(core), _user(user) {}

  int RewardNum() const override;
  bool IsRewardAvailable() const override;
  bool RewardDaily() override;
  void MarkTodayAsComplete(bool save) override;

  // Days are counted from the stored date. Without a valid one the gift would never come, and with one from a
  // clock that ran ahead not before that day. Both become today.
  void CorrectStoredDate() const;

 private:
  ICurrencyCore& _core;
  UserDataProvider& _user;
};

class CurrencyDailyNull : public ICurrencyDaily {
 public:
  int RewardNum() const override { return 0; }
  bool IsRewardAvailable() const override { return false; }
  bool RewardDaily() override { return false; }
  void MarkTodayAsComplete(bool) override {}
};

// The coins that a new player starts with. The first daily gift comes on the day after.
class CurrencyFirstEnter {
 public:
  CurrencyFirstEnter(ICurrencyCore& core, ICurrencyDaily& daily, UserDataProvider& user)
      : _core(core), _daily(daily), _user(user) {}

  bool ProcessFirstEnter();  // true when they were given now

 private:
  ICurrencyCore& _core;
  ICurrencyDaily& _daily;
  UserDataProvider& _user;
};

}  // namespace Tilvane
