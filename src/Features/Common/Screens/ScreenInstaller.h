/*
 * Declares the installer for the main canvas and the screen services.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class ScreenInstaller : public Velmora::Installer<ScreenInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
