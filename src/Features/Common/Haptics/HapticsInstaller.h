/*
 * Declares the installer that adds haptic feedback to a container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class HapticsInstaller : public Velmora::Installer<HapticsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
