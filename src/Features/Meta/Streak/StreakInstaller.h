/*
 * Declares the installer for the streak's service, popups, analytics and widget.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class StreakInstaller : public Velmora::Installer<StreakInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
