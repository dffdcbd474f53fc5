/*
 * Declares the installer that adds the level-playing bindings to a container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class CoreGameInstaller : public Velmora::Installer<CoreGameInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
