/*
 * Declares the installer that adds the mail sender to a container builder.
 */
#pragma once

#include "Modules/Di/Installer.h"

namespace Tilvane {

class EmailSenderInstaller : public Velmora::Installer<EmailSenderInstaller> {
  void InternalInstall(Velmora::ContainerBuilder& builder) override;
};

}  // namespace Tilvane
