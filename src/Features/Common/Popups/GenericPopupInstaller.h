/*
 * Declares the installer that registers the message popup and the no-connection popup.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class GenericPopupInstaller : public Velmora::Installer<GenericPopupInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
