/*
 * Changes the paid and free coins and reports the effect of each change as a pair of deltas.
 */
#include "Features/Common/User/CurrencyData.h"

#include "Engine/Core/Saturate.h"

namespace Tilvane::Record {

int UserResource::Balance() const { return Engine::AddSaturated(_balancePaid, _balanceFree); }

UserResourceBalanceChangeInfo UserResource::AddPaid(int amount) {
  if (amount < 0) return {};
  Engine::Increase(_balancePaid, amount);
  return {true, amount, 0};
}

UserResourceBalanceChangeInfo UserResource::AddFree(int amount) {
  if (amount < 0) return {};
  Engine::Increase(_balanceFree, amount);
  return {true, 0, amount};
}

// With 30 paid and 50 free coins, spending 40 takes 30 paid and 10 free, and returns -30 and -10.
UserResourceBalanceChangeInfo UserResource::Spend(int amount) {
  if (amount < 0 || !CanAfford(amount)) return {};
  const int paid = std::min(amount, _balancePaid);
  _balancePaid -= paid;
  _balanceFree -= amount - paid;
  return {true, -paid, paid - amount};
}

}  // namespace Tilvane::Record
