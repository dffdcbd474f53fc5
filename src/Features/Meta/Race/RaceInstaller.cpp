/*
 * Registers the race's services, flows and views with the container. The config provider, the
 * tracker and the service exist once and so share one state, while controllers and presenters are
 * made for each use. Users of the race get IRaceServiceRemake, behind which RaceSwitch chooses
 * between the real service and the null one.
 */
#include "Features/Meta/Race/RaceInstaller.h"

#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Screens/View.h"
#include "Features/Meta/Bots/BotDataProvider.h"
#include "Features/Meta/Race/RaceAnalyticsSender.h"
#include "Features/Meta/Race/RaceBoardView.h"
#include "Features/Meta/Race/RaceButtonView.h"
#include "Features/Meta/Race/RaceChestView.h"
#include "Features/Meta/Race/RaceConfigDataProvider.h"
#include "Features/Meta/Race/RaceController.h"
#include "Features/Meta/Race/RaceEventDataProvider.h"
#include "Features/Meta/Race/RaceScreenView.h"
#include "Features/Meta/Race/RaceTutorialPopupView.h"
#include "Features/Meta/Race/RaceWinScreenView.h"

namespace Tilvane {

namespace {

// Holds the provider rather than a stored answer, because the answer changes with the player's
// level, language and segment.
struct RaceSwitch {
  const RaceConfigDataProvider& config;

  bool IsEnabled() const { return config.IsRaceEnabled(); }
};

}  // namespace

void RaceInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  // One instance under both types, so that the schedule filled at startup is the one the race
  // reads.
  builder.Single<RaceConfigDataProvider>().As<RaceConfigDataProvider, Velmora::IBootstrapInitialize>();
  builder.Single<RaceAnalyticsTracker>();
  builder.Single<RaceServiceRemake>();
  Velmora::BindSwitchable<IRaceServiceRemake, RaceServiceRemake, RaceNullableService, RaceSwitch>(builder);
  // Per use, since the hold on running flows and the no-connection flag belong to one controller.
  builder.PerUse<RaceControllerRemake>();
  builder.PerUse<RaceScreenPresenter>();
  builder.PerUse<RaceTutorialInfoPresenter>();

  BindView<RaceBoardView>(builder);
  BindView<RaceButtonView>(builder);
  BindView<RaceChestContainerView>(builder);
  BindView<RaceChestView>(builder);
  BindView<RaceDescriptionView>(builder);
  BindView<RacePlayerView>(builder);
  BindView<RaceScreenView>(builder);
  BindView<RaceTutorialPopupView>(builder);
  BindView<RaceWinScreenView>(builder);
}

}  // namespace Tilvane
