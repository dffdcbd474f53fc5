/*
 * Declares the installer that adds this feature's registrations to a container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class PlayInstaller : public Velmora::Installer<PlayInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
