/*
 * Declares the installer that adds the menu's registrations to a container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class MainMenuInstaller : public Velmora::Installer<MainMenuInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
