/*
 * Registers the league's settings, storage and service as singles and its screen per use, then
 * binds the views that the screen and its popups are made of.
 */
#include "Features/Meta/League/LeagueInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Meta/Bots/BotDataProvider.h"
#include "Features/Meta/League/ImageByLeague.h"
#include "Features/Meta/League/LeagueLeaderBoard.h"
#include "Features/Meta/League/LeaguePersistent.h"
#include "Features/Meta/League/LeagueResultView.h"
#include "Features/Meta/League/LeagueScreen.h"
#include "Features/Meta/League/LeagueScreenView.h"
#include "Features/Meta/League/LeagueService.h"
#include "Features/Meta/League/LeagueSettings.h"
#include "Features/Meta/League/LeagueTutorialPopup.h"
#include "Features/Meta/League/LeagueView.h"

namespace Tilvane {

void LeagueInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<LeagueSettings>();
  // Only the decorator is registered as ILeagueSettings, so whoever asks for the interface gets
  // the segmented settings and not the plain ones above.
  builder.Single<LeagueSegmentedSettingsDecorator>().As<ILeagueSettings>();
  builder.Single<LeaguePersistent>();
  // The same single instance answers to its own type and to the bootstrap interface.
  builder.Single<LeagueService>().As<LeagueService, Velmora::IBootstrapInitialize>();
  builder.PerUse<LeagueScreen>();
  BindView<ImageByLeague>(builder);
  BindView<LeaderBoardMember>(builder);
  BindView<LeagueLeaderBoard>(builder);
  BindView<LeagueResultView>(builder);
  BindView<LeagueScreenView>(builder);
  BindView<LeagueStarView>(builder);
  BindView<LeagueStatusView>(builder);
  BindView<LeagueTutorialPopup>(builder);
  BindView<LeagueView>(builder);
}

}  // namespace Tilvane
