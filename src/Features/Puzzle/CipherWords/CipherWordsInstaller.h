/*
 * Declares the installer that registers the provider of ciphered words.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class CipherWordsInstaller : public Velmora::Installer<CipherWordsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
