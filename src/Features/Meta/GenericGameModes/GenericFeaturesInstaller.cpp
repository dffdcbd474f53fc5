/*
 * Registers the single provider that decides on the extra mode, and binds the view of the menu
 * button that offers it.
 */
#include "Features/Meta/GenericGameModes/GenericFeaturesInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/GenericGameModes/GenericGameModesButtonView.h"
#include "Features/Meta/GenericGameModes/GenericGameModesDataProvider.h"

namespace Tilvane {

void GenericFeaturesInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<GenericGameModesDataProvider>();
  BindView<GenericGameModesButtonView>(builder);
}

}  // namespace Tilvane
