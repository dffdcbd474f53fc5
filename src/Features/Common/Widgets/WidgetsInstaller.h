/*
 * Declares the installer that makes the common widgets available to templates.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class WidgetsInstaller : public Velmora::Installer<WidgetsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
