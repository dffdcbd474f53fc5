/*
 * Declares the installer that adds the settings to the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class SettingsInstaller : public Velmora::Installer<SettingsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
