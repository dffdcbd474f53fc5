/*
 * Declares the installer whose override adds the level loader to a container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class LevelLoadingInstaller : public Velmora::Installer<LevelLoadingInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
