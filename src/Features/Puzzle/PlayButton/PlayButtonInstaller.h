/*
 * Declares the installer whose override registers the play button's factory and views.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class PlayButtonInstaller : public Velmora::Installer<PlayButtonInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
