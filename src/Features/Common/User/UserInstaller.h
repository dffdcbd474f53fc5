/*
 * Declares the installer through which the player's data provider enters the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class UserInstaller : public Velmora::Installer<UserInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
