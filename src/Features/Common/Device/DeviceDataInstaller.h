/*
 * Declares the installer that adds the device settings to a container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class DeviceDataInstaller : public Velmora::Installer<DeviceDataInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
