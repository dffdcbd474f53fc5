/*
 * Registers the rating prompt with the container: the store review, the system that runs it, the
 * container of dialogs and the views. The review and the system are bound to the types StoreReview
 * and BaseRateUsSystem, so code that asks for these needn't name the classes chosen here.
 */
#include "Features/Meta/RateUs/RateUsInstaller.h"

#include "Engine/Assets/Preferences.h"
#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/RateUs/DesktopStoreReview.h"
#include "Features/Meta/RateUs/RateUsDialog.h"
#include "Features/Meta/RateUs/RateUsSystemAndroid.h"
#include "Features/Meta/RateUs/TestReviewScreen.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Platform/AddressOpener.h"
#include "Platform/BuildLinks.h"

namespace Tilvane {

void RateUsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  // RateUsSystemAndroid takes a StoreReview in its constructor, and this is the binding that fills
  // it.
  builder.Single<DesktopStoreReview>().As<Velmora::StoreReview>();
  builder.Single<RateUsSystemAndroid>().As<BaseRateUsSystem>();
  builder.Single<Velmora::InstanceContainer<RateUsDialog>>().As<Velmora::IInstanceContainer<RateUsDialog>>();
  BindView<RateUsDialog>(builder);
  BindView<TestReviewScreen>(builder);
}

}  // namespace Tilvane
