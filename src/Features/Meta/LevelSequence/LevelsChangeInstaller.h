/*
 * Declares the installer that adds the level switch to the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class LevelsChangeInstaller : public Velmora::Installer<LevelsChangeInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
