/*
 * Keeps the no-ads period in the user data as an id and two dates. Activate and Deactivate both go
 * through Set, which replaces all three together, saves and then tells the listeners. An empty id
 * means that no period is active.
 */
#include "Features/Economy/NoAds/NoAdsPersistent.h"

#include <algorithm>

#include "Features/Common/User/UserDataProvider.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTime;

namespace {
constexpr int MostDays = 1000 * 365;  // "for ever" must still give a date that can be saved
}

std::string NoAdsPersistent::ActiveID() const { return _user.UserData().noAdsData.activeId; }
DateTime NoAdsPersistent::ActivationDateTime() const { return _user.UserData().noAdsData.purchaseDate; }
DateTime NoAdsPersistent::ExpireDateTime() const { return _user.UserData().noAdsData.expiryDate; }

void NoAdsPersistent::Activate(const std::string& id, int days) {
  const DateTime start = Velmora::DateTimeWrapper::Now();
  // Negative days count as 0, which makes the expiry date equal to the start.
  Set(id, start, start + std::chrono::days(std::clamp(days, 0, MostDays)));
}

void NoAdsPersistent::Set(std::string id, DateTime purchaseDate, DateTime expiryDate) {
  // The id is copied, not moved, because the signal below still needs it.
  const Record::NoAdsData previous =
      std::exchange(_user.UserData().noAdsData, {id, purchaseDate, expiryDate});
  // Stored and saved before the signal, so listeners that read the period find the new one.
  _user.Save();
  NoAdsChanged(previous.activeId, id);
}

}  // namespace Tilvane
