/*
 * Declares an installer whose single override works on the given container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class GameScreenInstaller : public Velmora::Installer<GameScreenInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
