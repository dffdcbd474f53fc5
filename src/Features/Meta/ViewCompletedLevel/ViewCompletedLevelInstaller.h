/*
 * Declares the installer whose one override registers the solved-board popup with a container
 * builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class ViewCompletedLevelInstaller : public Velmora::Installer<ViewCompletedLevelInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
