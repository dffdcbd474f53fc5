/*
 * Registers DoubleSidedTileService under its own type for its users and as an
 * IBootstrapInitialize, the interface for work at start-up.
 */
#pragma once

#include "Features/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

class DoubleSidedTileInstaller : public Velmora::Installer<DoubleSidedTileInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override {
    builder.Single<DoubleSidedTileService>().As<DoubleSidedTileService, Velmora::IBootstrapInitialize>();
  }
};

}  // namespace Tilvane
