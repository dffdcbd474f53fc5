/*
 * Binds the null chest quest service as the one behind IChestQuestService, so code that asks for
 * the interface gets that implementation.
 */
#pragma once

#include "Features/ChestQuest/ChestQuestService.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

class ChestQuestInstaller : public Velmora::Installer<ChestQuestInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override {
    builder.Single<ChestQuestServiceNull>().As<IChestQuestService>();
  }
};

}  // namespace Tilvane
