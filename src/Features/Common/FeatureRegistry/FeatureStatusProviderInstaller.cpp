/*
 * Registers the one registry of switchable features as a single, apart from the features
 * themselves.
 */
#include "Features/Common/FeatureRegistry/FeatureStatusProviderInstaller.h"

#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"

namespace Tilvane {

void FeatureStatusProviderInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<FeatureStatusProvider>();
}

}  // namespace Tilvane
