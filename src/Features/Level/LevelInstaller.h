/*
 * Registers LevelLoaderProvider as a single instance, so everything that loads levels shares it.
 */
#pragma once

#include "Features/Level/LevelLoaderProvider.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

class LevelInstaller : public Velmora::Installer<LevelInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override { builder.Single<LevelLoaderProvider>(); }
};

}  // namespace Tilvane
