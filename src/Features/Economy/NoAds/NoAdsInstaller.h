/*
 * Declares the installer that registers the stored no-ads period in the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class NoAdsInstaller : public Velmora::Installer<NoAdsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
