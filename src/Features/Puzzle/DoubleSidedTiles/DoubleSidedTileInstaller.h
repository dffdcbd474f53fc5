/*
 * Declares the installer that adds the double-sided tile service to a container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class DoubleSidedTileInstaller : public Velmora::Installer<DoubleSidedTileInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
