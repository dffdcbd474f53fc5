/*
 * Declares the installer that binds the view of the boosters panel.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class BoostersInstaller : public Velmora::Installer<BoostersInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
