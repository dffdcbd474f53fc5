/*
 * Registers the cheat console, the start-up step that creates its panel, and the cheat groups,
 * each as a single instance. The step is bound as IPreparationStep and the groups as
 * IBootstrapInitialize, so they are reached through those interfaces and not by their own types.
 */
#include "Features/Shell/Developer/Cheats/CheatsInstaller.h"

#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"
#include "Features/Meta/ChestQuest/ChestQuestDataProvider.h"
#include "Features/Meta/Race/RaceEventDataProvider.h"
#include "Features/Meta/Streak/StreakPopupPresenter.h"
#include "Features/Meta/Streak/StreakService.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Shell/Developer/Cheats/CommonCheats.h"
#include "Features/Shell/Developer/Cheats/DebugConsole.h"
#include "Features/Shell/Developer/Cheats/FeatureCheats.h"
#include "Features/Shell/Developer/SkippedTime.h"
#include "Features/Shell/Notifications/NotificationManager.h"
#include "Platform/Ads/AdScript.h"
#include "Platform/Ads/MediationSdk.h"

namespace Tilvane {

namespace {

// The fold over the comma makes one registration per type, from left to right. The inner
// "template" is needed because the type of Single<Groups>() depends on the parameter.
template <class... Groups>
void BindGroups(Velmora::ContainerBuilder& builder) {
  (builder.Single<Groups>().template As<Velmora::IBootstrapInitialize>(), ...);
}

}  // namespace

void CheatsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<CheatConsole>();
  builder.Single<DebugConsoleInitializer>().As<Velmora::IPreparationStep>();
  // A new group has to be added to this list to be bound.
  BindGroups<CommonCheats, SystemCheats, LeagueCheats, ChestQuestCheats, RaceCheatsRemake, HapticsCheats,
             TriviaCheats, CurrencyCheats, StreakCheats, AdsCheats>(builder);
}

}  // namespace Tilvane
