/*
 * Declares the installer that binds the cheat console and its groups.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class CheatsInstaller : public Velmora::Installer<CheatsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
