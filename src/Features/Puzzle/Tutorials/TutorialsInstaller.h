/*
 * Declares the installer through which the tutorial views reach the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class TutorialsInstaller : public Velmora::Installer<TutorialsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
