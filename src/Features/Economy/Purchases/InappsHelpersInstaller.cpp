/*
 * Registers the purchase flow with the container: a fallback store, the service that runs
 * purchases, its popups and the views that they show.
 */
#include "Features/Economy/Purchases/InappsHelpersInstaller.h"

#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Economy/Purchases/CongratulationView.h"
#include "Features/Economy/Purchases/InappsPopups.h"
#include "Features/Economy/Purchases/PurchaseContentsView.h"
#include "Features/Economy/Purchases/PurchaseService.h"

namespace Tilvane {

void InappsHelpersInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Fallback<Velmora::IStore, Velmora::LocalStore>();
  // Registered under both types, so that the start-up step, which starts the store, works on the
  // same instance as the sellers that call Request.
  builder.Single<PurchaseService>().As<PurchaseService, Velmora::IBootstrapInitialize>();
  builder.Single<InappsPopups>();
  builder.Single<INoAdsShopLink>();
  BindView<PurchaseContentsView>(builder);
  BindView<CongratulationView>(builder);
  BindView<CongratulationViewCurrency>(builder);
  BindView<CongratulationViewCurrencyStarterPack>(builder);
}

}  // namespace Tilvane
