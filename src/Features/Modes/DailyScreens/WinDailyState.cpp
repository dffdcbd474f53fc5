/*
 * Fills the win screen of a daily puzzle and handles the player's way on from it. The selected
 * level gives the date and the payload gives the stage; from these come the flags, one headline
 * and the play button. Going on launches the same date again, while leaving is a request to the
 * notifier.
 */
#include "Features/Modes/DailyScreens/WinDailyState.h"

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Meta/Gallery/GalleryHelper.h"
#include "Features/Modes/Daily/DailyDates.h"
#include "Features/Modes/Win/WinScreenView.h"

namespace Tilvane {

Engine::Task<> WinDailyState::InitWinScreen(WinScreenView& screen) {
  const WinScreenDailyData data = GetWinScreenDailyData();
  screen.InitializeDaily(data);
  if (data.isMonthCompleted) _daily.analytics.SendShowMonthComplete(_user.LevelNum(), _user.RandomLevelNum());
  co_return;
}

WinScreenDailyData WinDailyState::GetWinScreenDailyData() {
  const Velmora::DateTime& date = _daily.levels.SelectedLevel().date;
  const int stage = Payload().coreStatePayload.stage;
  // Stages count from 0: with a total of 3, stage 2 gives 3 >= 3 and completes the day, while
  // stage 1 doesn't.
  WinScreenDailyData data{.isStageCompleted = stage + 1 >= Record::DailyDayData::TotalStagesNum,
                          .isMonthCompleted = _daily.manager.Rules().IsMonthCompleted(date),
                          .currentStage = stage,
                          .totalStages = Record::DailyDayData::TotalStagesNum};
  std::string headline;
  // A completed month comes before a completed day, and that before a single stage. Only the month
  // fills the card's label and picture.
  if (data.isMonthCompleted) {
    headline = GetLocalizedString("Event_Win_Level_Title");
    data.cardUnlockedLabel =
        GetLocalizedString("DC_CardUnlocked", GalleryExtensions::ToDailyText(date).monthName);
    data.rewardPicture = _daily.icons.LoadIconForDaily(date);
  } else if (data.isStageCompleted) {
    headline = GetLocalizedString("DC_LevelCompleted", GetMonthAndDay(date));
  } else {
    headline = GetLocalizedString("DC_StageCompleted", stage + 1);
  }
  data.common = GetWinScreenData(
      std::move(headline), _playButtons.GetPlayButtonSetupContainer(stage, _daily.levels.SelectedStage(stage),
                                                                    LevelType::Daily, data.isStageCompleted));
  return data;
}

Engine::Task<> WinDailyState::OnNextLevelButtonClick() {
  _user.ResetLevelAttempts();
  TryShowWinInterstitial();
  // A copy, so the launch keeps its date even if the selected level changes meanwhile.
  const Velmora::DateTime date = _daily.levels.SelectedLevel().date;
  co_await _daily.launcher.TryPlayDay(date, "daily_win", _daily.manager.Rules().IsMissedDate(date), false);
  // Leaving cancels this wait, so it only ends when the next stage could not be entered.
  co_await _notifier.EndOfTransition();
  _notifier.RequestDaily();
}

void WinDailyState::ToMainMenuButtonClick() {
  _notifier.RequestDaily();
  TryShowWinInterstitial();
}

}  // namespace Tilvane
