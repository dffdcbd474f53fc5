/*
 * Declares the installer, whose private InternalInstall is reached through its base class.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class ContentAvailabilityInstaller : public Velmora::Installer<ContentAvailabilityInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
