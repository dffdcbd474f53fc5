/*
 * Declares the installer for the classes that list and grant rewards.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class RewardsInstaller : public Velmora::Installer<RewardsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
