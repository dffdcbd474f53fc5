/*
 * Registers NoRemoteSegmentation as the remote segmentation, and ConfigsContentSyncer both as the
 * IConfigsProvider and under its own type.
 */
#pragma once

#include "Features/Config/ConfigsContentSyncer.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

class ConfigInstaller : public Velmora::Installer<ConfigInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override {
    builder.Single<Velmora::NoRemoteSegmentation>().As<Velmora::IRemoteSegmentation>();
    builder.Single<ConfigsContentSyncer>().As<IConfigsProvider, ConfigsContentSyncer>();
  }
};

}  // namespace Tilvane
