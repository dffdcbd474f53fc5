/*
 * Opens the streak's popups through PopupService and plays their animations in step with sound,
 * haptics and flying coins. Show covers both the popup after a win and the one from the widget: it
 * fills the view from the arguments and hands the task of Animate to the service. The tutorial
 * takes no arguments and reads its milestone days from StreakService. The views move and signal,
 * and this class decides the order.
 */
#include "Features/Meta/Streak/StreakPopupPresenter.h"

#include "Engine/Motion/Motion.h"
#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Streak/StreakAnalyticsTracker.h"
#include "Features/Meta/Streak/StreakService.h"
#include "Features/Meta/Streak/StreakViews.h"

namespace Tilvane {

using Engine::Task;

Task<> StreakPopupPresenter::ShowPopupWithArgsAsync(StreakPopupArgs args) { co_await Show(args); }

Task<bool> StreakPopupPresenter::ShowFromWidgetAsync(int levelNumber) {
  // Read once before the popup opens, so the mode and the result agree even if midnight passes
  // while it is shown.
  const bool isActive = _streak.IsStreakIncreasedToday();
  const bool isAnswered =
      co_await Show({.mode = isActive ? StreakPopupMode::WidgetActive : StreakPopupMode::WidgetInactive,
                     .currentDay = _streak.CurrentStreakDay(),
                     .previousDay = _streak.CurrentStreakDay(),
                     .nextMilestoneDay = _streak.NextMilestoneDay(),
                     .lastClaimedMilestoneDay = _streak.LastClaimedMilestoneDay(),
                     .hoursUntilReset = StreakService::HoursUntilReset(),
                     .levelNumber = levelNumber,
                     .isRandomLevel = _user.IsRandomLevel()});
  // The play button is shown only for an inactive streak. An answer to the active popup just
  // closes it and must not start a level.
  co_return isAnswered && !isActive;
}

Task<bool> StreakPopupPresenter::Show(StreakPopupArgs args) {
  const auto answer = co_await _popups.Show<StreakPopupView>(
      {.address = "StreakPopup",
       .haptics = HapticsType::LightImpact,
       .analytics = _analytics.PopupEventOf(args),
       .actions = {{"continueButton", AnalyticsConstants::ActionContinue},
                   {"playLevelButton", AnalyticsConstants::ActionPlay}}},
      [&](StreakPopupView& view) {
        // Initialize sets the unlit flame and the empty bar that the animation starts from, so it
        // has to come first.
        view.Initialize(args);
        return Animate(view, args);
      });
  co_return answer.has_value();
}

Task<> StreakPopupPresenter::Animate(StreakPopupView& view, StreakPopupArgs args) {
  // A popup from the widget is complete after Initialize, with its main button already active.
  if (args.IsFromWidget()) co_return;
  // Subscribed before the flame moves, since the signal comes at the end of its animation. The
  // connection is kept in a local for as long as the animation runs.
  const Engine::Connection lit = view.Flame().NumberActivated.Subscribe([this] { OnNumberActivated(); });
  co_await Engine::Pause(view.Object(), view.ShowTime());
  // Past this line the mode can only be MilestoneReached.
  if (args.mode == StreakPopupMode::StreakUpdated) co_return co_await view.AnimateStreakUpdateAsync(args);

  co_await view.AnimateMilestoneAsync();
  _haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::LightImpact);
  // The coins were added when the win was counted, so this only shows them. The main button stays
  // blocked until the flight is over.
  co_await _coins.OverlayService().AnimateFlyOverScreen(&view, args.milestoneReward);
  // The arguments still hold the milestone just reached. The service has it as claimed, so its
  // next milestone is the new goal for the bar.
  co_await view.RefreshAfterMilestone(_streak.NextMilestoneDay());
}

Task<> StreakPopupPresenter::ShowTutorialAsync() {
  co_await _popups.Show<StreakTutorialPopupView>(
      {.address = "StreakTutorialPopup",
       .haptics = HapticsType::LightImpact,
       .analytics = _analytics.TutorialEvent(),
       .actions = {{"nextButton", StreakAnalyticsConstants::ActionNext},
                   {"continueButton", AnalyticsConstants::ActionContinue}}},
      [this](StreakTutorialPopupView& view) { return Teach(view); });
}

Task<> StreakPopupPresenter::Teach(StreakTutorialPopupView& view) {
  const Engine::Connection lit = view.Flame().NumberActivated.Subscribe([this] { OnNumberActivated(); });
  co_await Engine::Pause(view.Object(), view.ShowTime());
  co_await view.ShowPage1Async();
  // The first page returns only after the next button was tapped, so the second can't replace it
  // early.
  co_await view.ShowPage2Async(_streak.LastClaimedMilestoneDay(), _streak.NextMilestoneDay());
}

void StreakPopupPresenter::OnNumberActivated() {
  _sounds.Play(SfxPresetId::ValidationPicture);
  _haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::Success);
}

}  // namespace Tilvane
