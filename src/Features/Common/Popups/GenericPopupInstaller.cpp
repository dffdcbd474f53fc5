#include "Features/Common/Popups/GenericPopupInstaller.h"

#include "Features/Common/Popups/GenericPopupController.h"
#include "Features/Common/Screens/View.h"

namespace Tilvane {

void GenericPopupInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.PerUse<GenericPopupController>().As<IGenericPopupController>();
  BindView<GenericPopup>(builder);
}

}  // namespace Tilvane
