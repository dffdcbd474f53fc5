/*
 * Declares the installer that adds the shop to the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class ShopServiceInstaller : public Velmora::Installer<ShopServiceInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
