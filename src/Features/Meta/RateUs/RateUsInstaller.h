/*
 * Declares the installer that registers the rating prompt and its views.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class RateUsInstaller : public Velmora::Installer<RateUsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
