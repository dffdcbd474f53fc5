#include "Features/Puzzle/Keys/KeysInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Puzzle/Keys/ChestQuestKeyView.h"
#include "Features/Puzzle/Keys/ChestQuestService.h"

namespace Tilvane {

void KeysInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Fallback<IChestQuestService, ChestQuestServiceNull>();
  BindView<ChestQuestKeyView>(builder);
}

}  // namespace Tilvane
