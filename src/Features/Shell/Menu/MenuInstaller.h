/*
 * Declares the installer whose single override registers the menu's bindings.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class MenuInstaller : public Velmora::Installer<MenuInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
