/*
 * Registers the segmentation services: the setup, the analytics listener to be initialized by the
 * container, and a bootstrap step. That step runs the segment check once at startup, through the
 * same setup object that the listener watches.
 */
#include "Features/Common/Segmentation/SegmentationInstaller.h"

#include "Features/Common/Analytics/AnalyticsWrapper.h"
#include "Features/Common/Segmentation/SegmentationAnalytics.h"
#include "Features/Common/Segmentation/SegmentationSetup.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

namespace {

class LocalSegmentationBootstrap : public Velmora::IBootstrapInitialize {
 public:
  explicit LocalSegmentationBootstrap(SegmentationSetup& setup) : _setup(setup) {}

  // The check has no suspension point, so the task finishes in one go.
  Engine::Task<> Initialize() override { co_return _setup.SetupSegmentation(); }

 private:
  SegmentationSetup& _setup;
};

}  // namespace

void SegmentationInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<SegmentationSetup>();
  builder.Single<SegmentationAnalytics>().As<Engine::IInitializable>();
  builder.Single<LocalSegmentationBootstrap>().As<Velmora::IBootstrapInitialize>();
}

}  // namespace Tilvane
