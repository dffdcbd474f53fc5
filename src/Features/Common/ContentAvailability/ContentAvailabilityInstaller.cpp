/*
 * Registers the service that holds levels back, under its interface, together with the popup that
 * it shows. The service's header only forward-declares its dependencies, so the headers that
 * describe them are included here.
 */
#include "Features/Common/ContentAvailability/ContentAvailabilityInstaller.h"

#include "Features/Common/Content/ContentService.h"
#include "Features/Common/ContentAvailability/ContentAvailabilityPopup.h"
#include "Features/Common/ContentAvailability/ContentAvailabilityService.h"
#include "Features/Common/Localization/LocalizationFontsController.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/View.h"

namespace Tilvane {

void ContentAvailabilityInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<ContentAvailabilityService>().As<IContentAvailabilityService>();
  BindView<ContentAvailabilityPopup>(builder);
}

}  // namespace Tilvane
