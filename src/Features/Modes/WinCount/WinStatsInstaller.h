/*
 * Declares the installer that puts win counting into the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class WinStatsInstaller : public Velmora::Installer<WinStatsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
