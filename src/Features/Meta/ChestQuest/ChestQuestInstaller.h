/*
 * Declares the installer that registers the chest quest's services and views.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class ChestQuestInstaller : public Velmora::Installer<ChestQuestInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
