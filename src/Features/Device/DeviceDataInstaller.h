/*
 * Registers DeviceDataProvider under its own type, so its users depend on the class directly.
 */
#pragma once

#include "Features/Device/DeviceDataProvider.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

class DeviceDataInstaller : public Velmora::Installer<DeviceDataInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override { builder.Single<DeviceDataProvider>(); }
};

}  // namespace Tilvane
