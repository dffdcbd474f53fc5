/*
 * Declares the installer that registers the coin feature with the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class CurrencyInstaller : public Velmora::Installer<CurrencyInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
