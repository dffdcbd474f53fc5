/*
 * Declares the installer that registers the bots' data provider.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class BotInstaller : public Velmora::Installer<BotInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
