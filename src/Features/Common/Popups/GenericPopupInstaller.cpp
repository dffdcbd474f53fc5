/*
 * Registers the message popup's view, a controller for each use, and one shared no-connection
 * popup, which can be shared because it creates a new controller for every show.
 */
#include "Features/Common/Popups/GenericPopupInstaller.h"

#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Popups/GenericPopupController.h"
#include "Features/Common/Popups/NoInternetConnectionPopup.h"
#include "Features/Common/Screens/View.h"

namespace Tilvane {

void GenericPopupInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.PerUse<GenericPopupController>().As<IGenericPopupController>();
  builder.Single<NoInternetConnectionPopup>();
  BindView<GenericPopup>(builder);
}

}  // namespace Tilvane
