#include "Features/Puzzle/Keys/KeysInstaller.h"

#include "Features/Puzzle/Keys/ChestQuestService.h"

namespace Tilvane {

void KeysInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Fallback<IChestQuestService, ChestQuestServiceNull>();
}

}  // namespace Tilvane
