/*
 * Declares the installer that adds the seasonal event's services and views to the container.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class EventsInstaller : public Velmora::Installer<EventsInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
