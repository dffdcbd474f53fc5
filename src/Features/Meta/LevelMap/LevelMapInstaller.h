/*
 * Declares the installer that puts the level map into the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class LevelMapInstaller : public Velmora::Installer<LevelMapInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
