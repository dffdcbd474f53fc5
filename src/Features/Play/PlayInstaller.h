/*
 * Adds ChangeRootStateNotifier to the container as a single service when the installer is run.
 */
#pragma once

#include "Features/Navigation/ChangeRootStateNotifier.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

class PlayInstaller : public Velmora::Installer<PlayInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override {
    builder.Single<ChangeRootStateNotifier>();
  }
};

}  // namespace Tilvane
