/*
 * Declares the installer that binds the reward bar and its reward views.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class RewardToolBarInstaller : public Velmora::Installer<RewardToolBarInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
