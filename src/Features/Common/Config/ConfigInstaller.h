/*
 * Declares the installer that adds the configuration's owner to the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class ConfigInstaller : public Velmora::Installer<ConfigInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
