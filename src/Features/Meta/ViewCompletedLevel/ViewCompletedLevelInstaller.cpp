/*
 * Registers what the solved-board popup needs with the container builder: a single presenter,
 * which takes its services by reference in its constructor, and the binding of the view that it
 * shows.
 */
#include "Features/Meta/ViewCompletedLevel/ViewCompletedLevelInstaller.h"

#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/View.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/ViewCompletedLevel/ViewCompletedLevelPopupPresenter.h"
#include "Features/Meta/ViewCompletedLevel/ViewCompletedLevelPopupView.h"

namespace Tilvane {

void ViewCompletedLevelInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<ViewCompletedLevelPopupPresenter>();
  BindView<ViewCompletedLevelPopupView>(builder);
}

}  // namespace Tilvane
