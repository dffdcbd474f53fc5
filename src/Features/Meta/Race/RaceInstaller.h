/*
 * Lets the container builder install the race's bindings.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class RaceInstaller : public Velmora::Installer<RaceInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
