/*
 * Declares the installer that adds the daily puzzles to the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class DailyChallengesInstaller : public Velmora::Installer<DailyChallengesInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
