/*
 * Declares the installer that adds the registry of features to a container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class FeatureStatusProviderInstaller : public Velmora::Installer<FeatureStatusProviderInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
