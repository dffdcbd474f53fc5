/*
 * Declares an installer whose one override is handed the container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class ContentInstaller : public Velmora::Installer<ContentInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
