/*
 * Declares the installer that puts the gallery's classes into the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class GalleryInstaller : public Velmora::Installer<GalleryInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
