/*
 * Registers AppearanceService with the container through Single, under its own type and as an
 * IBootstrapInitialize, in one chain of calls.
 */
#pragma once

#include "Features/Appearance/AppearanceService.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

class AppearanceAssetProviderInstaller : public Velmora::Installer<AppearanceAssetProviderInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override {
    builder.Single<AppearanceService>().As<AppearanceService, Velmora::IBootstrapInitialize>();
  }
};

}  // namespace Tilvane
