/*
 * Registers a single NoAdsController and binds the view of NoAdsEndedPopup, which that controller
 * opens through the popup service.
 */
#include "Features/Economy/NoAdsRenewal/NoAdsRenewalInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Economy/NoAdsRenewal/NoAdsController.h"
#include "Features/Economy/NoAdsRenewal/NoAdsEndedPopup.h"

namespace Tilvane {

void NoAdsRenewalInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<NoAdsController>();
  BindView<NoAdsEndedPopup>(builder);
}

}  // namespace Tilvane
