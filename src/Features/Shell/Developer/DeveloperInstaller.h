#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

// Turns the game into the developer build. This folder is a library of its own, which the players' program
// does not link. The installer runs after all others, so it may replace their services.
class DeveloperInstaller : public Velmora::Installer<DeveloperInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
