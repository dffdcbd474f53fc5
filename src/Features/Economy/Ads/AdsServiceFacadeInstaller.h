/*
 * Declares the installer whose single override registers the advertising objects with the
 * container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class AdsServiceFacadeInstaller : public Velmora::Installer<AdsServiceFacadeInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
