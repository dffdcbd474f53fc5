/*
 * Limits the hint videos per day with a counter and a date in the player's record. TryUseRV asks
 * IsVideoOffered first, which also starts a new day's count, so the increment lands on today's
 * number.
 */
#include "Features/Economy/Currency/CurrencyHints.h"

#include "Features/Common/User/UserDataProvider.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTimeWrapper;

bool CurrencyHints::IsRVAvailable() const {
  const auto purchaseTime = _purchase.FirstPurchaseTime();
  if (purchaseTime && DateTimeWrapper::Today() > purchaseTime->Date()) return false;
  Record::CurrencyData& record = _user.UserData().currencyData;
  const Velmora::DateTime today = DateTimeWrapper::Today();
  const Velmora::DateTime last = Velmora::ToDailyTime(record.lastDateHintRV).Date();
  // A date ahead of today keeps the count and only moves back. With 2 videos used on day 9 and a
  // clock now at day 7, the count stays 2 and restarts on day 8.
  if (record.usedHintRVs != 0 && today != last) {
    if (today > last) record.usedHintRVs = 0;
    record.lastDateHintRV = Velmora::ToDailyString(today);  // also after a clock that ran ahead
    _user.Save();
  }
  return record.usedHintRVs < _config.Config().limitNumsHintRV;
}

bool CurrencyHints::TryUseRV() {
  if (!IsVideoOffered()) return false;
  Record::CurrencyData& record = _user.UserData().currencyData;
  ++record.usedHintRVs;
  record.lastDateHintRV = Velmora::ToDailyString(DateTimeWrapper::Now());
  _user.Save();
  return true;
}

}  // namespace Tilvane
