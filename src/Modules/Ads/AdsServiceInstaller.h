#pragma once

#include "Modules/Di/Installer.h"

namespace Velmora {

// The ad stack with its partners, over the simulated SDKs. A phone build registers the real ones under the
// same interfaces.
class NeftaAdsServiceInstaller : public Installer<NeftaAdsServiceInstaller> {
  void InternalInstall(ContainerBuilder& builder) override;
};

}  // namespace Velmora
