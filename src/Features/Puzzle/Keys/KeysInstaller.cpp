/*
 * Registers ChestQuestKeyView with the container builder, the only binding this installer makes.
 */
#include "Features/Puzzle/Keys/KeysInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Puzzle/Keys/ChestQuestKeyView.h"

namespace Tilvane {

void KeysInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<ChestQuestKeyView>(builder);
}

}  // namespace Tilvane
