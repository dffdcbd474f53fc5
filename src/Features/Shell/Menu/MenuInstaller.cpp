/*
 * Binds the main menu screen as a view in the dependency injection container.
 */
#include "Features/Shell/Menu/MenuInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Shell/Menu/MainMenuScreen.h"

namespace Tilvane {

void MenuInstaller::InternalInstall(Velmora::ContainerBuilder& builder) { BindView<MainMenuScreen>(builder); }

}  // namespace Tilvane
