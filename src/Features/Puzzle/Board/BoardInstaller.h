/*
 * Declares the installer for the board's views and its completed level data.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class BoardInstaller : public Velmora::Installer<BoardInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
