/*
 * Registers the offers' saved data, rules, service and popup view with the container.
 */
#include "Features/Economy/SpecialOffer/SpecialOfferInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"
#include "Features/Economy/SpecialOffer/SpecialOfferPopupView.h"
#include "Features/Economy/SpecialOffer/SpecialOfferService.h"
#include "Features/Economy/SpecialOffer/SpecialOfferSettings.h"

namespace Tilvane {

void SpecialOfferInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  // One instance answers to both types, so whoever asks for the first purchase time sees the same
  // record in memory that the rules change.
  builder.Single<SpecialOfferDataProvider>().As<SpecialOfferDataProvider, IFirstPurchase>();
  builder.Single<SpecialOfferRules>();
  builder.Single<SpecialOfferService>().As<ISpecialOfferService, Velmora::IBootstrapInitialize>();
  BindView<SpecialOfferPopupView>(builder);
}

}  // namespace Tilvane
