#include "Features/Economy/SpecialOffer/SpecialOfferInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Economy/SpecialOffer/SpecialOfferPopupView.h"
#include "Features/Economy/SpecialOffer/SpecialOfferService.h"

namespace Tilvane {

void SpecialOfferInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<SpecialOfferDataProvider>().As<SpecialOfferDataProvider, IFirstPurchase>();
  builder.Single<SpecialOfferService>().As<ISpecialOfferService, Velmora::IBootstrapInitialize>();
  BindView<SpecialOfferPopupView>(builder);
}

}  // namespace Tilvane
