/*
 * Declares the installer for the analytics modules, the wrapper and the senders.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class AnalyticsInstaller : public Velmora::Installer<AnalyticsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
