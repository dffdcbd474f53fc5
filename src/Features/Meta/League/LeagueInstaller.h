/*
 * Declares the installer that puts the league's classes into the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class LeagueInstaller : public Velmora::Installer<LeagueInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
