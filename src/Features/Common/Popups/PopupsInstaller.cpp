/*
 * Registers the view of the single-button popup and one shared PopupService, which keeps each
 * popup's state in the running call.
 */
#include "Features/Common/Popups/PopupsInstaller.h"

#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Popups/SingleButtonPopup.h"
#include "Features/Common/Screens/View.h"

namespace Tilvane {

void PopupsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<PopupService>();
  BindView<SingleButtonPopup>(builder);
}

}  // namespace Tilvane
