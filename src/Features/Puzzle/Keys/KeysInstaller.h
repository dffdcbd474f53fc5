/*
 * Declares the installer that binds the key view through its one override.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class KeysInstaller : public Velmora::Installer<KeysInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
