/*
 * Declares the installer that adds the timeout controller to a container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class TimeoutInstaller : public Velmora::Installer<TimeoutInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
