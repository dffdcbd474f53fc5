/*
 * Declares the installer that registers the renewal offer's controller and popup.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class NoAdsRenewalInstaller : public Velmora::Installer<NoAdsRenewalInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
