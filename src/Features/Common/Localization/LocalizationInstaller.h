/*
 * Declares the installer that registers the localization objects with a container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class LocalizationInstaller : public Velmora::Installer<LocalizationInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
