/*
 * Declares the installer that registers the types of the books feature.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class BooksInstaller : public Velmora::Installer<BooksInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
