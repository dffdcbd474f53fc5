/*
 * Declares the installer for the popup service and the single-button popup.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class PopupsInstaller : public Velmora::Installer<PopupsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
