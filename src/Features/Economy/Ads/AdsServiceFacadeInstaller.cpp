#include "Features/Economy/Ads/AdsServiceFacadeInstaller.h"

#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/View.h"
#include "Features/Economy/Ads/TestVideoAds.h"
#include "Features/Economy/Ads/TestVideoScreen.h"

namespace Tilvane {

void AdsServiceFacadeInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Fallback<IAdsServiceFacade, TestVideoAds>();
  BindView<TestVideoScreen>(builder);
}

}  // namespace Tilvane
