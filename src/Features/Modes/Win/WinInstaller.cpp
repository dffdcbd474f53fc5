/*
 * Registers the win screen's parts with the container: WinAds as one shared instance, so that
 * whoever starts a video and whoever listens to WinDoubled deal with the same object, and a view
 * binding each for the screen and the flights.
 */
#include "Features/Modes/Win/WinInstaller.h"

#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Features/Modes/Win/WinAds.h"
#include "Features/Modes/Win/WinScreenCurrencyFlyAnim.h"
#include "Features/Modes/Win/WinScreenView.h"
#include "Features/Modes/WinCount/WinCounter.h"

namespace Tilvane {

void WinInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<WinAds>();
  BindView<WinScreenCurrencyFlyAnim>(builder);
  BindView<WinScreenView>(builder);
}

}  // namespace Tilvane
