/*
 * Registers the streak's classes and views with the container. StreakFacade uses the service and
 * the presenter, the presenter also uses the tracker, and both presenter and tracker read the
 * service, so they have to share one streak.
 */
#include "Features/Meta/Streak/StreakInstaller.h"

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Streak/StreakAnalyticsTracker.h"
#include "Features/Meta/Streak/StreakFacade.h"
#include "Features/Meta/Streak/StreakPopupPresenter.h"
#include "Features/Meta/Streak/StreakService.h"
#include "Features/Meta/Streak/StreakViews.h"

namespace Tilvane {

void StreakInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<StreakService>();
  builder.Single<StreakAnalyticsTracker>();
  builder.Single<StreakPopupPresenter>();
  builder.Single<StreakFacade>();

  // The flame and the progress bar are views of their own that the popups look up among their
  // children, so they are bound beside the popups.
  BindView<StreakFlameView>(builder);
  BindView<StreakPopupView>(builder);
  BindView<StreakProgressBarView>(builder);
  BindView<StreakTutorialPopupView>(builder);
  BindView<StreakWidgetButton>(builder);
}

}  // namespace Tilvane
