#pragma once

#include "Modules/Di/Installer.h"

namespace Velmora {

// Registers the server that the build was given, AuthorizedRequestBuilder and IAuthorizedHttpRequestService.
// To talk to another server, replace AuthorizedRequestBuilderConfiguration.
class AuthorizedHttpServiceInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override;
};

}  // namespace Velmora
