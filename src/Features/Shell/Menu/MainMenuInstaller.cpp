/*
 * Registers the menu's states, its session and its views. The states are registered per use but
 * the session as a single object, so the session can outlast a visit to the menu and carry what
 * has to be known at the next one.
 */
#include "Features/Shell/Menu/MainMenuInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Shell/Menu/ForceUpdateScreen.h"
#include "Features/Shell/Menu/LevelChangePopup.h"
#include "Features/Shell/Menu/MainMenuState.h"
#include "Features/Shell/Menu/MenuActions.h"
#include "Features/Shell/Menu/MenuPopupChain.h"
#include "Features/Shell/Menu/ReloadMainMenuState.h"

namespace Tilvane {

void MainMenuInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.PerUse<MainMenuState>();
  builder.PerUse<ReloadMainMenuState>();
  builder.Single<MenuSession>();
  // Bound to its interface, for code that needs the current menu screen but doesn't create it.
  builder.Single<Velmora::InstanceContainer<MainMenuScreen>>()
      .As<Velmora::IInstanceContainer<MainMenuScreen>>();

  BindView<MainMenuScreen>(builder);
  BindView<DailyBanner>(builder);
  BindView<EventsBanner>(builder);
  BindView<ForceUpdateScreen>(builder);
  BindView<LevelChangePopup>(builder);
  BindView<ReloadMineMenuScreen>(builder);
}

}  // namespace Tilvane
