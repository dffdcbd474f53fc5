/*
 * Registers the coin feature's services and views with the container, one shared instance per
 * service. Parts that take ICurrencyCore or ICurrencyDaily in their constructors are wired to the
 * real ones here, so this is the place to extend when such a part gets a new dependency.
 */
#include "Features/Economy/Currency/CurrencyInstaller.h"

#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Economy/Currency/ConfigsRequestParamsUpdater.h"
#include "Features/Economy/Currency/CurrencyDailyPopup.h"
#include "Features/Economy/Currency/CurrencyFlyAnimator.h"
#include "Features/Economy/Currency/CurrencyOverlay.h"
#include "Features/Economy/Currency/CurrencyRVButton.h"
#include "Features/Economy/Currency/CurrencyRVMediator.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Features/Economy/Currency/WinScreenCurrencyView.h"

namespace Tilvane {

void CurrencyInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  // The interfaces give the real parts whatever the switch says. They are for the parts themselves; features
  // ask CurrencyService.
  builder.Single<CurrencyCore>().As<CurrencyCore, ICurrencyCore>();
  // Bound under the concrete type too, which offers CorrectStoredDate; ICurrencyDaily doesn't have
  // it.
  builder.Single<CurrencyDaily>().As<CurrencyDaily, ICurrencyDaily>();
  builder.Single<CurrencyFirstEnter>();
  // Bound under its own type alone, so this line gives nothing to a constructor that asks for
  // ICurrencyHints. The same goes for the levels and the overlay service.
  builder.Single<CurrencyHints>();
  builder.Single<CurrencyRV>();
  builder.Single<CurrencyLevels>();
  builder.Single<CurrencyOverlayService>();
  // The second name leads to the same single instance, so whoever starts it up and whoever asks it
  // for coins share its state.
  builder.Single<CurrencyService>().As<CurrencyService, Velmora::IBootstrapInitialize>();
  builder.Single<ConfigsRequestParamsUpdater>().As<Velmora::IPreparationStep>();
  builder.Single<RewardAdsController>();
  builder.Single<CurrencyRVMediator>();

  BindView<CurrencyOverlay>(builder);
  BindView<CurrencyPanel>(builder);
  BindView<CurrencyFlyAnimator>(builder);
  BindView<CurrencyDailyPopup>(builder);
  BindView<CurrencyRVButton>(builder);
  BindView<WinScreenCurrencyView>(builder);
  BindView<WinScreenCurrencyCounter>(builder);
}

}  // namespace Tilvane
