#pragma once

#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/SpecialOffer/ISpecialOfferService.h"
#include "Platform/RuntimePlatform.h"

namespace Tilvane {

// The offers' configuration, read anew at every call.
struct SpecialOfferSettings {
  const SpecialOfferDataConfigProvider& config;
  const ILocalizationService& localization;
  const CurrencyService& currency;
  const Velmora::RuntimePlatform& platform;

  void ReportUnknownOffers() const;
  bool IsEnabled() const;
  bool IsOfferEnabled(OfferType type) const;
  const Config::OfferData* GetOfferData(OfferType type) const;  // the first entry of that type, or null
};

}  // namespace Tilvane
