/*
 * Registers the event feature's services and views with the container, and brings the saved event
 * up to date at startup. The startup step first recovers gallery rewards still owed and then lets
 * the activator end or start events. That order matters because both work on the same saved
 * record.
 */
#include "Features/Modes/Events/EventsInstaller.h"

#include "Features/Common/Analytics/AnalyticsWrapper.h"
#include "Features/Common/ContentAvailability/ContentAvailabilityService.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/Interstitials.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Features/Modes/Events/EventPopupViews.h"
#include "Features/Modes/Events/EventScreen.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

namespace {

class EventsBootstrapInitializer : public Velmora::IBootstrapInitialize {
 public:
  explicit EventsBootstrapInitializer(EventsService& events) : _events(events) {}

  // The pictures come first: ending an event wipes the record of its parts.
  Engine::Task<> Initialize() override {
    // A failed recovery is logged and goes no further, so that the update of the events below
    // still runs.
    try {
      _events.EventRewardProcessor.TryAcquireOldGalleryRewards();
    } catch (const std::exception& error) {
      Logger().Error("EventsBootstrapInitializer caught error while trying to restore old rewards, e:{0}",
                     error.what());
    }
    _events.Activator.UpdateEvents();
    // Nothing is awaited here, but this statement makes the function a coroutine, as its return
    // type requires.
    co_return;
  }

 private:
  EventsService& _events;
};

}  // namespace

void EventsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<EventsSettings>();
  builder.Single<EventsPersistent>();
  builder.Single<EventsAnalytics>();
  builder.Single<EventsActivator>();
  // Its guard against a second launch is a member, so it works only while all callers share one
  // launcher.
  builder.Single<EventsLevelLauncher>();
  builder.Single<EventsPopups>();
  builder.Single<EventRewardProcessor>();
  builder.Single<EventLevelContainer>();
  // Registered under the interface as well, so that startup code can run it without knowing this
  // class, which is local to this file.
  builder.Single<EventsBootstrapInitializer>().As<Velmora::IBootstrapInitialize>();

  BindView<EventScreen>(builder);
  BindView<EventScreenGrid>(builder);
  BindView<EventScreenGridCell>(builder);
  BindView<EventMenuPopup>(builder);
  BindView<EventPictureCompletedPopup>(builder);
  BindView<EventFullyCompletedPopup>(builder);
  BindView<EventTutorialPopup>(builder);
}

}  // namespace Tilvane
