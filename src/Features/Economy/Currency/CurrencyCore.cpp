/*
 * Turns currency presets into amounts from the configuration and applies them to the player's
 * stored coins. Each change notes the old balance, alters the record and ends in Commit, which
 * saves and then signals. Negative amounts are logged when they are looked up.
 */
#include "Features/Economy/Currency/CurrencyCore.h"

#include <algorithm>
#include <limits>

#include "Engine/Core/EnumName.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

namespace {

// Only logs: the negative value is returned as it is, so callers still have to test it.
int ReportIfNegative(int value, std::string_view error, const auto&... what) {
  if (value < 0) Logger().Error(error, value, what...);
  return value;
}

}  // namespace

bool CurrencyCore::CanAfford(CurrencySinkPreset sink) const {
  const int price = GetNumberFor(sink);
  // A price of 0 is affordable whatever the balance, and a negative one never is.
  return price == 0 || (price > 0 && Balance() >= price);
}

bool CurrencyCore::Add(CurrencySourcePreset source) {
  const int amount = GetNumberFor(source);
  // A source configured as 0 gives false here, although Grant itself accepts 0.
  return amount > 0 && Grant(amount, Part::Free);
}

Record::UserResourceBalanceChangeInfo CurrencyCore::Spend(CurrencySinkPreset sink) {
  const int price = GetNumberFor(sink);
  // A free sink succeeds without a save or a signal.
  if (price == 0) return {.isValid = true};
  const int oldBalance = Balance();
  const auto change = Coins().Spend(price);
  if (change.isValid) Commit(oldBalance);
  return change;
}

bool CurrencyCore::Grant(int num, Part part) {
  const int oldBalance = Balance();
  if (ReportIfNegative(num, "Invalid currency balance change, delta={0}, balance={1}", oldBalance) < 0)
    return false;
  // The sum of both parts must fit too, or later spends would not show in it.
  const int amount = std::min(num, std::numeric_limits<int>::max() - std::max(oldBalance, 0));
  // The cap shortens a grant and does not refuse it: at a balance of 2147483600, a grant of 100
  // adds 47. The max with 0 keeps the subtraction from overflowing on a negative balance.
  if (num == 0) return true;
  part == Part::Paid ? Coins().AddPaid(amount) : Coins().AddFree(amount);
  Commit(oldBalance);
  return true;
}

void CurrencyCore::Commit(int oldBalance) {
  _user.Save();
  // Listeners are called after the save, and not at all if the balance stayed the same, as when a
  // grant meets a full balance.
  if (Balance() != oldBalance) BalanceChanged(oldBalance, Balance());
}

Record::UserResource& CurrencyCore::Coins() const { return _user.UserData().currencyData.balance; }

int CurrencyCore::GetNumberForLeague(int tier) const {
  return ReportIfNegative(_config.GetSourceLeagueNumber(tier),
                          "CurrencyCore has invalid value for league source, {0}, {1}", tier);
}

int CurrencyCore::GetSourceRace(int position) const {
  return ReportIfNegative(_config.GetSourceRace(position), "CurrencyCore has invalid value for source, {0}");
}

int CurrencyCore::GetNumberFor(CurrencySourcePreset source) const {
  return ReportIfNegative(_config.GetSourceNumber(source),
                          "CurrencyCore has invalid value for source, {0}, {1}", Engine::NameOf(source));
}

int CurrencyCore::GetNumberFor(CurrencySinkPreset sink) const {
  return ReportIfNegative(_config.GetSinkNumber(sink), "CurrencyCore has invalid value for sink, {0}, {1}",
                          Engine::NameOf(sink));
}

}  // namespace Tilvane
