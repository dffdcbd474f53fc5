#include "Features/Economy/Currency/CurrencyDaily.h"

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyCore.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTimeWrapper;

namespace {

std::optional<Velmora::DateTime> LastGiftDate(UserDataProvider& user) {
  return Velmora::ParseDateTime(user.UserData().currencyData.lastDateDailyReward, Velmora::DateFormat);
}

}  // namespace

int CurrencyDaily::RewardNum() const { return _core.GetNumberFor(CurrencySourcePreset::Daily); }

bool CurrencyDaily::IsRewardAvailable() const {
  const auto last = LastGiftDate(_user);
  return RewardNum() > 0 && last && DateTimeWrapper::Today() > *last;
}

bool CurrencyDaily::RewardDaily() {
  if (!IsRewardAvailable()) return false;
  MarkTodayAsComplete(false);
  return _core.Add(CurrencySourcePreset::Daily);
}

void CurrencyDaily::MarkTodayAsComplete(bool save) {
  _user.UserData().currencyData.lastDateDailyReward = Velmora::ToDailyString(DateTimeWrapper::Today());
  if (save) _user.Save();
}

void CurrencyDaily::StoreTodayIfDateIsMissing() {
  if (!LastGiftDate(_user)) MarkTodayAsComplete(true);
}

bool CurrencyFirstEnter::ProcessFirstEnter() {
  bool& isGiven = _user.UserData().currencyData.initialRewardGiven;
  if (isGiven || _core.GetNumberFor(CurrencySourcePreset::Initial) < 1) return false;
  isGiven = true;
  _daily.MarkTodayAsComplete(false);
  return _core.Add(CurrencySourcePreset::Initial);
}

}  // namespace Tilvane
