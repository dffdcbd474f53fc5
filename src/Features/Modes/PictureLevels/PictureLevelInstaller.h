/*
 * Declares the installer that registers the picture level service and its views.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class PictureLevelInstaller : public Velmora::Installer<PictureLevelInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
