/*
 * Declares the installer for the extra mode's provider and menu button.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class GenericFeaturesInstaller : public Velmora::Installer<GenericFeaturesInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
