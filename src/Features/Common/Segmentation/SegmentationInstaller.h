/*
 * Declares the installer that registers segmentation with the container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class SegmentationInstaller : public Velmora::Installer<SegmentationInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
