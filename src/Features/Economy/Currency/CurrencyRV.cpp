/*
 * Limits rewarded videos by a count and the date of the last use, both kept in the user data.
 * While the limits are on, IsAvailable first lets UpdateTimers clear a window that has run out and
 * then compares the count with the limit. Use asks IsAvailable itself, then counts, dates and
 * pays. The time left and its text come from the same date.
 */
#include "Features/Economy/Currency/CurrencyRV.h"

#include <algorithm>

#include "Features/Common/User/UserDataProvider.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTimeWrapper;

bool CurrencyRV::IsAvailable() {
  if (!_config.Config().enableRVButtonLimits) return true;
  UpdateTimers();
  return Data().usedRVs < _config.Config().limitNumsRV;
}

Velmora::DateTime CurrencyRV::ResetTime() const {
  constexpr int MostHours = 1'000'000;  // so that no configuration overflows the ticks
  return Data().lastDateRV + std::chrono::hours(std::clamp(_config.Config().limitHoursRV, 0, MostHours));
}

Velmora::Ticks CurrencyRV::ResetTimeLeft() const {
  return std::max(ResetTime() - DateTimeWrapper::Now(), Velmora::Ticks::zero());
}

std::string CurrencyRV::ResetTimeText() const {
  // Whole seconds, rounded down. Hours don't wrap at 24: 97509 seconds give "27:05:09".
  const auto seconds = std::chrono::floor<std::chrono::seconds>(ResetTimeLeft()).count();
  const auto padded = [](auto number) { return (number < 10 ? "0" : "") + std::to_string(number); };
  return padded(seconds / 3600) + ":" + padded(seconds / 60 % 60) + ":" + padded(seconds % 60);
}

void CurrencyRV::UpdateTimers() {
  const Velmora::DateTime now = DateTimeWrapper::Now();
  if (Data().usedRVs < 1) return;
  // A date in the future would stretch the wait by as much as the clock was ahead. The count is
  // kept, and a full window starts now.
  if (Data().lastDateRV > now) {
    Data().lastDateRV = now;  // it was dated by a clock that ran ahead
  } else if (now >= ResetTime()) {
    Data().usedRVs = 0;
  } else {
    return;
  }
  _user.Save();
}

void CurrencyRV::Use() {
  if (!IsAvailable()) return;
  Engine::Increase(Data().usedRVs);
  Data().lastDateRV = DateTimeWrapper::Now();
  // When Add answers false, the new count and date still have to be saved here.
  if (!_core.Add(CurrencySourcePreset::RV)) _user.Save();
}

Record::CurrencyData& CurrencyRV::Data() const { return _user.UserData().currencyData; }

}  // namespace Tilvane
