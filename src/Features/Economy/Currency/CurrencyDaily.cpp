/*
 * Decides when the daily and the starting coins are due, and marks them in the player's record
 * before the core is asked to pay. Both payers mark without saving and leave that to the core's
 * own save, so mark and coins are stored together.
 */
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

void StoreToday(UserDataProvider& user) {
  user.UserData().currencyData.lastDateDailyReward = Velmora::ToDailyString(DateTimeWrapper::Today());
}

}  // namespace

int CurrencyDaily::RewardNum() const { return _core.GetNumberFor(CurrencySourcePreset::Daily); }

bool CurrencyDaily::IsRewardAvailable() const {
  CorrectStoredDate();
  // An empty optional is less than any date, so without the correction first an unreadable date
  // would make the gift due at once. A stored date of yesterday pays, today's doesn't.
  return RewardNum() > 0 && DateTimeWrapper::Today() > LastGiftDate(_user);
}

bool CurrencyDaily::RewardDaily() {
  if (!IsRewardAvailable()) return false;
  MarkTodayAsComplete(false);
  return _core.Add(CurrencySourcePreset::Daily);
}

void CurrencyDaily::MarkTodayAsComplete(bool save) {
  StoreToday(_user);
  if (save) _user.Save();
}

void CurrencyDaily::CorrectStoredDate() const {
  const auto last = LastGiftDate(_user);
  if (last && *last <= DateTimeWrapper::Today()) return;
  StoreToday(_user);
  _user.Save();
}

bool CurrencyFirstEnter::ProcessFirstEnter() {
  bool& isGiven = _user.UserData().currencyData.initialRewardGiven;
  // With no amount configured the flag stays unset, so the coins can still come later.
  if (isGiven || _core.GetNumberFor(CurrencySourcePreset::Initial) < 1) return false;
  isGiven = true;
  _daily.MarkTodayAsComplete(false);
  return _core.Add(CurrencySourcePreset::Initial);
}

}  // namespace Tilvane
