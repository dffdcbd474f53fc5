/*
 * Declares the installer that adds the appearance service to the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class AppearanceAssetProviderInstaller : public Velmora::Installer<AppearanceAssetProviderInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
