/*
 * Registers the shop's item provider, its service and both screen views, of which ShopService
 * loads one by name depending on whether coins are enabled.
 */
#include "Features/Economy/Shop/ShopServiceInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Common/User/TriviaLevelProgress.h"
#include "Features/Economy/Shop/ShopScreen.h"
#include "Features/Economy/Shop/ShopScreenNew.h"
#include "Features/Economy/Shop/ShopService.h"

namespace Tilvane {

void ShopServiceInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<ShopItemsProvider>();
  builder.Single<ShopService>().As<IShopService>();
  BindView<ShopScreen>(builder);
  BindView<ShopScreenNew>(builder);
}

}  // namespace Tilvane
