/*
 * Declares the installer class, which receives the container builder in its InternalInstall
 * override.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class ScreensInstaller : public Velmora::Installer<ScreensInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
