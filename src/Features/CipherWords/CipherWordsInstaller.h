/*
 * Registers CipherWordsProvider as a single under its own type, with no interface in between.
 */
#pragma once

#include "Features/CipherWords/CipherWordsProvider.h"
#include "Modules/Di/Installer.h"

namespace Tilvane {

class CipherWordsInstaller : public Velmora::Installer<CipherWordsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override { builder.Single<CipherWordsProvider>(); }
};

}  // namespace Tilvane
