/*
 * Declares the installer that registers trivia's level progress and level container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class TriviaModeInstaller : public Velmora::Installer<TriviaModeInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
