/*
 * Declares the installer that registers the audio services and template sounds.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class AudioInstaller : public Velmora::Installer<AudioInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
