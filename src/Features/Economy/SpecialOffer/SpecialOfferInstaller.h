/*
 * Declares the installer that adds the special offers to the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class SpecialOfferInstaller : public Velmora::Installer<SpecialOfferInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
