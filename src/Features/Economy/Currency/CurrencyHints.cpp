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
  if (record.usedHintRVs != 0 && DateTimeWrapper::Today() > Velmora::ToDailyTime(record.lastDateHintRV)) {
    record.usedHintRVs = 0;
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
