/*
 * Declares the installer whose override binds the views of the pause popup.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class PauseInstaller : public Velmora::Installer<PauseInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
