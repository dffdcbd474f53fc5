#pragma once

#include "Modules/Di/Installer.h"

namespace Velmora {

// Chooses the transport behind IHttpRequestService.
class HttpServiceInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override;

  // An Android build that registers an IHttpSender may turn this off.
  bool forceUsingEngineHttpService = true;
  bool verboseLoggingEnabled = false;
};

}  // namespace Velmora
