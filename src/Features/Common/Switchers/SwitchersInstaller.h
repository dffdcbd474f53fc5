/*
 * Declares the installer that registers the switcher views with the builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class SwitchersInstaller : public Velmora::Installer<SwitchersInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
