/*
 * Loads the tutorial popup, leads the player through its two pages and hides it again. The view's
 * step signal drives the flow: each accepted tap is reported to analytics, the first turns the
 * page, and the second sets a flag that the coroutine waits for before hiding. An exception on the
 * way ends the task normally after it is logged.
 */
#include "Features/Meta/Race/RaceTutorialInfoPresenter.h"

#include "Features/Common/Logging/Logger.h"
#include "Features/Meta/Race/RaceConstants.h"
#include "Features/Meta/Race/RaceTutorialPopupView.h"

namespace Tilvane {

using namespace RaceConstants;

Engine::Task<> RaceTutorialInfoPresenter::OpenInfoPopupAsync(std::span<const RewardData> firstPlaceRewards,
                                                             bool isAutoOpen, int levelNum,
                                                             AnalyticsLevelType analyticsLevelType) {
  constexpr int LastStep = 2;
  try {
    const auto view = co_await _screens->LoadScreenAssetAsync<RaceTutorialPopupView>(
        RaceTutorialPopupKey, ScreenLocation::PopupContainer);
    if (!view) throw std::runtime_error("The race's tutorial can't be loaded.");

    // Declared before the subscription that captures it by reference, so it outlives the
    // connection. Once set, it also makes further taps during the hide animation go unreported.
    bool isCloseRequested = false;
    const Engine::Connection stepped = view->RaceTutorialStep.Subscribe([&](int currentStep, int secCount) {
      if (isCloseRequested) return;
      _tracker.SendTutorialStepEvent(currentStep, secCount, levelNum);
      // Preparing the first page makes the step 1, so the first tap reports 1 and opens page two;
      // the next reports 2 and closes.
      isCloseRequested = currentStep >= LastStep;
      if (!isCloseRequested) view->PrepareSecondPage();
    });
    view->PrepareFirstPage();

    _sounds.Play(SfxPresetId::PopupOpened);
    _haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::LightImpact);
    _tracker.SendPopupShowEvent(RaceInfoAnalyticPopupName, RaceScreenName, isAutoOpen, levelNum,
                                analyticsLevelType);
    co_await view->ShowTutorialPopupAsync(firstPlaceRewards);
    co_await _loop.Until([&] { return isCloseRequested; });
    co_await view->HideTutorialPopupAsync();
  } catch (...) {
    Logger().Error(std::current_exception(), "Error race tutorial popup");
  }
}

}  // namespace Tilvane
