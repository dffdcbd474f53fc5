/*
 * Declares the installer that registers the purchase service, its popups and views.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class InappsHelpersInstaller : public Velmora::Installer<InappsHelpersInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
