/*
 * Answers from the current configuration, locale, currency state and platform whether offers are
 * on, as a whole and one by one. An offer is found by comparing its id with the name of the
 * OfferType value, so the two must match.
 */
#include "Features/Economy/SpecialOffer/SpecialOfferSettings.h"

#include "Features/Common/Logging/Logger.h"
#include "Modules/Tools/EnumExtensions.h"

namespace Tilvane {

void SpecialOfferSettings::ReportUnknownOffers() const {
  for (const auto& offer : config.Config().offersData) {
    if (Velmora::ParseEnum<OfferType>(offer.offerId)) continue;
    Logger().Error("Offer {0} does not correct for type OfferType", offer.offerId);
  }
}

// The locale must be allowed in every case; beyond that, either the currency feature is on or the
// platform is IPhone.
bool SpecialOfferSettings::IsEnabled() const {
  return config.Config().IsEnabledFor(localization.GetCurrentLocaleUpper()) &&
         (currency.IsEnabled() || platform == Velmora::RuntimePlatform::IPhone);
}

bool SpecialOfferSettings::IsOfferEnabled(OfferType type) const {
  const Config::OfferData* offer = GetOfferData(type);
  // The offer has its own switch and list of locales on top of the general ones, and an empty list
  // enables it nowhere.
  return offer && IsEnabled() && offer->enabled &&
         std::ranges::count(offer->locale, localization.GetCurrentLocaleUpper()) > 0;
}

// The pointer leads into offersData, so use it at once and do not store it.
const Config::OfferData* SpecialOfferSettings::GetOfferData(OfferType type) const {
  const auto& offers = config.Config().offersData;
  const auto found = std::ranges::find(offers, Engine::NameOf(type), &Config::OfferData::offerId);
  if (found != offers.end()) return &*found;
  Logger().Warning("GetOfferData Offer config does not contain config for {0}", Engine::NameOf(type));
  return nullptr;
}

}  // namespace Tilvane
