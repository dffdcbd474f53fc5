/*
 * Registers the demo component and the popup screen that contains it as views with the container
 * builder.
 */
#include "Features/Puzzle/Tutorials/TutorialsInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Puzzle/Tutorials/TutorialScreen.h"

namespace Tilvane {

void TutorialsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<TutorialDemo>(builder);
  BindView<TutorialScreen>(builder);
}

}  // namespace Tilvane
