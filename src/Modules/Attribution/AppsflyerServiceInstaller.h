#pragma once

#include "Modules/Attribution/AppsflyerModuleSettings.h"
#include "Modules/Di/Installer.h"

namespace Velmora {

// Registers the interfaces of Attribution.h, and IAppsFlyerIdProvider.
class AppsflyerServiceInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override;

  AppsflyerModuleSettings settings;
};

}  // namespace Velmora
