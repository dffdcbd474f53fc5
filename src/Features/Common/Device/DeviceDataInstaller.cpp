/*
 * Registers the provider of the device settings with the container as a single.
 */
#include "Features/Common/Device/DeviceDataInstaller.h"

#include "Features/Common/Device/DeviceDataProvider.h"

namespace Tilvane {

void DeviceDataInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<DeviceDataProvider>();
}

}  // namespace Tilvane
