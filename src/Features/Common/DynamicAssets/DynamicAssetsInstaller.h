/*
 * Declares the installer that adds feature assets to a container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class DynamicAssetsInstaller : public Velmora::Installer<DynamicAssetsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
