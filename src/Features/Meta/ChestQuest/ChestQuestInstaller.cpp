/*
 * Registers the quest's settings, analytics, record, service and presenter as single objects, and
 * then binds its views. The headers of the presenter's dependencies are included here, since the
 * presenter's own header only forward-declares those types.
 */
#include "Features/Meta/ChestQuest/ChestQuestInstaller.h"

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/View.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/ChestQuest/ChestQuestAnalytics.h"
#include "Features/Meta/ChestQuest/ChestQuestDataProvider.h"
#include "Features/Meta/ChestQuest/ChestQuestPresenter.h"
#include "Features/Meta/ChestQuest/ChestQuestService.h"
#include "Features/Meta/ChestQuest/ChestQuestSettings.h"
#include "Features/Meta/ChestQuest/ChestQuestViews.h"
#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"
#include "Features/Puzzle/PlayButton/PlayButtonFactory.h"

namespace Tilvane {

void ChestQuestInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<ChestQuestSettings>();
  builder.Single<ChestQuestAnalytics>();
  builder.Single<ChestQuestDataProvider>();
  // The concrete class is listed beside the two interfaces because ChestQuestPresenter takes it in
  // its constructor.
  builder.Single<ChestQuestService>()
      .As<ChestQuestService, IChestQuestService, Velmora::IBootstrapInitialize>();
  builder.Single<ChestQuestPresenter>();

  BindView<AnimatedCollectedKey>(builder);
  BindView<ChestQuestKeyRewardView>(builder);
  BindView<ChestQuestPopup>(builder);
  BindView<ChestQuestWidgetButton>(builder);
}

}  // namespace Tilvane
