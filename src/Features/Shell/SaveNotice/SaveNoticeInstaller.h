/*
 * Declares the installer that adds the save notice to a container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class SaveNoticeInstaller : public Velmora::Installer<SaveNoticeInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
