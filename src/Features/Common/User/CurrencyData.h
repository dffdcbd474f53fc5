#pragma once

#include <algorithm>
#include <string>

#include "Modules/Clock/DateTime.h"

namespace Tilvane::Record {

// The effect of a grant or payment; invalid when it was refused.
struct UserResourceBalanceChangeInfo {
  bool isValid = false;
  int deltaPaid = 0;
  int deltaFree = 0;
  bool operator==(const UserResourceBalanceChangeInfo&) const = default;
};

// A coin balance, split into paid and free coins.
class UserResource {
 public:
  int Balance() const;
  int BalancePaid() const { return _balancePaid; }
  int BalanceFree() const { return _balanceFree; }
  bool CanAfford(int amount) const { return Balance() >= amount; }

  // Negative amounts are refused.
  UserResourceBalanceChangeInfo AddPaid(int amount);
  UserResourceBalanceChangeInfo AddFree(int amount);
  // Paid coins are spent first.
  UserResourceBalanceChangeInfo Spend(int amount);

  void Fields(auto& field) {
    field("added_paid", _balancePaid);
    field("added_free", _balanceFree);
    if (!field.isReading) return;
    // Only a damaged file holds a debt, which would swallow all that the player earns.
    _balancePaid = std::max(_balancePaid, 0);
    _balanceFree = std::max(_balanceFree, 0);
  }

 private:
  int _balancePaid = 0;
  int _balanceFree = 0;
};

struct CurrencyData {
  UserResource balance;
  bool initialRewardGiven = false;
  std::string lastDateDailyReward;  // the day, as in "01062025"
  Velmora::DateTime lastDateRV;     // RV: a rewarded video
  int usedRVs = 0;
  std::string lastDateHintRV;  // the day
  int usedHintRVs = 0;

  void Fields(auto& field) {
    field("balance", balance);
    field("initial_reward_given", initialRewardGiven);
    field.OrNull("last_date_daily_reward", lastDateDailyReward);
    field("last_date_rv", lastDateRV);
    field("used_rvs", usedRVs);
    field.OrNull("last_date_hint_rv", lastDateHintRV);
    field("used_hint_rvs", usedHintRVs);
  }
};

}  // namespace Tilvane::Record
