/*
 * Declares the installer that binds the trivia mode's view types.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class TriviaViewsInstaller : public Velmora::Installer<TriviaViewsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
