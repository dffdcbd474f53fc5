/*
 * Declares the installer that puts the notification classes into a container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class NotificationServiceInstaller : public Velmora::Installer<NotificationServiceInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
