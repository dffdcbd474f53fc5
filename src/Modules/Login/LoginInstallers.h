#pragma once

#include "Modules/Di/Installer.h"
#include "Modules/Login/LoginWatchdog.h"

namespace Velmora {

class VelmoraLoginServiceInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override;

  LoginSettings loginSettings;
};

class LoginWatchdogInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override;

  LoginWatchdogSettings settings;
};

class BackendServiceInstaller : public Installer<BackendServiceInstaller> {
  void InternalInstall(ContainerBuilder& builder) override;
};

}  // namespace Velmora
