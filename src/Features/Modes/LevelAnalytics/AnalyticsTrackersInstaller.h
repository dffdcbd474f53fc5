/*
 * Declares the installer that registers the level analytics tracker with the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class AnalyticsTrackersInstaller : public Velmora::Installer<AnalyticsTrackersInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
