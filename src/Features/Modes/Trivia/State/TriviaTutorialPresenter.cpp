/*
 * Shows the tutorial popup, waits for the player on one or two pages and reports the time spent on
 * each. The shown flag is saved before the hide animation, so cancelling during that animation
 * doesn't bring the tutorial back.
 */
#include "Features/Modes/Trivia/State/TriviaTutorialPresenter.h"

#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane::Trivia {

Engine::Task<> TriviaTutorialPresenter::PresentAsync(TriviaTutorialPopup& popup) const {
  sounds.Play(SfxPresetId::PopupOpened);
  haptics.Play(HapticsType::LightImpact);
  popup.Show();
  co_await WaitForContinueAsync(popup, 1);
  if (popup.HasHintStep()) {
    popup.ShowHintStep();
    co_await WaitForContinueAsync(popup, 2);
  }
  progress.SetTutorialShownAndSave();
  co_await popup.PlayHideAnimation();
}

Engine::Task<> TriviaTutorialPresenter::WaitForContinueAsync(const TriviaTutorialPopup& popup,
                                                             int step) const {
  const Velmora::DateTime start = Velmora::DateTimeWrapper::Now();
  // The second wait works only if ShowHintStep resets the action to None; otherwise it would end
  // at once.
  co_await loop.Until([&popup] { return popup.ActionType() != TriviaPopupActionType::None; });
  tracker.SendTutorialStepEvent(step, Velmora::DateTimeWrapper::GetSecondsFrom(start));
}

}  // namespace Tilvane::Trivia
