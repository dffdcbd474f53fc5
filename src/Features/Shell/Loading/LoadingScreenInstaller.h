/*
 * Declares the installer that adds the loading feature's registrations to a container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class LoadingScreenInstaller : public Velmora::Installer<LoadingScreenInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
