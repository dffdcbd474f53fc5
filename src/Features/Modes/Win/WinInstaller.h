/*
 * Hooks the win screen's registrations into the container through Velmora::Installer.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class WinInstaller : public Velmora::Installer<WinInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
