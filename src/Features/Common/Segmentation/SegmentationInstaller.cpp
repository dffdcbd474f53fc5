#include "Features/Common/Segmentation/SegmentationInstaller.h"

#include "Features/Common/Analytics/AnalyticsWrapper.h"
#include "Features/Common/Segmentation/ConfigsRequestParamsUpdater.h"
#include "Features/Common/Segmentation/SegmentationAnalytics.h"
#include "Features/Common/Segmentation/SegmentationSetup.h"

namespace Tilvane {

void SegmentationInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<SegmentationSetup>();
  builder.Single<SegmentationAnalytics>().As<Engine::IInitializable>();
  builder.Single<ConfigsRequestParamsUpdater>().As<Velmora::IBootstrapInitialize>();
}

}  // namespace Tilvane
