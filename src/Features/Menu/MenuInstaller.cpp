/*
 * Binds MainMenuScreen in the container, for MainMenuState to load by its type.
 */
#include "Features/Menu/MenuInstaller.h"

#include "Features/Menu/MainMenuScreen.h"
#include "Features/Screens/View.h"

namespace Tilvane {

void MenuInstaller::InternalInstall(Velmora::ContainerBuilder& builder) { BindView<MainMenuScreen>(builder); }

}  // namespace Tilvane
