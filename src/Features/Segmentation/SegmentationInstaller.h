/*
 * Registers the segmentation setup as a single instance, and the updater of the request parameters
 * as a single instance behind the bootstrap interface.
 */
#pragma once

#include "Features/Segmentation/ConfigsRequestParamsUpdater.h"
#include "Features/Segmentation/SegmentationSetup.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

class SegmentationInstaller : public Velmora::Installer<SegmentationInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override {
    builder.Single<SegmentationSetup>();
    builder.Single<ConfigsRequestParamsUpdater>().As<Velmora::IBootstrapInitialize>();
  }
};

}  // namespace Tilvane
