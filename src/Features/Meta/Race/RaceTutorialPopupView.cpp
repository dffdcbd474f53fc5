/*
 * Switches between the popup's two pages and reports each tap on their buttons with the step and
 * the time spent. Opening a page raises the step and restarts the clock, so the seconds belong to
 * that page alone.
 */
#include "Features/Meta/Race/RaceTutorialPopupView.h"

#include "Features/Economy/RewardToolBar/RewardToolBarView.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTimeWrapper;

void RaceTutorialPopupView::PostAwake() {
  Object().SetAlpha(0);
  for (const char* button : {"continuePage1", "continuePage2"}) {
    OnClick(button, [this] {
      // The step is passed as a copy, because a subscriber may open the next page during this very
      // call and so raise the counter.
      RaceTutorialStep(int{_currentStep}, DateTimeWrapper::GetSecondsFrom(_dateOfOpenScreen));
    });
  }
}

void RaceTutorialPopupView::OpenPage(bool isFirst) {
  Object().Get("page1").SetActive(isFirst);
  Object().Get("page2").SetActive(!isFirst);
  ++_currentStep;
  _dateOfOpenScreen = DateTimeWrapper::Now();
}

Engine::Task<> RaceTutorialPopupView::ShowTutorialPopupAsync(std::span<const RewardData> rewards) {
  auto& bar = Object().Get<RewardToolBarView>("rewards");
  bar.SetupRewards(rewards, false);
  // With no rewards the whole bar is hidden rather than shown empty.
  bar.Object().SetActive(!rewards.empty());
  return AnimateShow();
}

void RaceTutorialPopupView::ShowSample(Velmora::IFactory&) {
  const RewardData rewards[] = {{RewardType::ColorHint, 3}, {RewardType::GameCurrency, 150}};
  PrepareFirstPage();
  Object().Work().Start(ShowTutorialPopupAsync(rewards));
}

}  // namespace Tilvane
