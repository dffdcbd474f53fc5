/*
 * Each button stores its answer first and then starts hiding the dialog, so the answer is settled
 * before the dialog is gone.
 */
#include "Features/Modes/DailyScreens/DailyRestartDialogs.h"

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Modes/Daily/DailyDates.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

void DailyChallengeRestartDialog::PostAwake() {
  const auto answer = [this](bool isConfirmed) {
    _isRestartConfirmed = isConfirmed;
    Object().Work().Start(HideAsync());
  };
  OnClick("continueButton", [answer] { answer(false); });
  OnClick("restartButton", [answer] { answer(true); });
  // Keeps the answer as it stands: false on a fresh dialog, so closing it means no restart.
  OnClick("closeButton", [this, answer] { answer(_isRestartConfirmed); });
}

void DailyChallengeCalendarRestartDialog::SetDate(const Velmora::DateTime& date) {
  LocalizeText(Object().Get<Engine::Label>("contentText"), "DC_RestartDay", GetMonthAndDay(date));
}

void DailyChallengeCalendarRestartDialog::ShowSample(Velmora::IFactory&) {
  SetDate(Velmora::DateTimeWrapper::TodayDaily());
}

}  // namespace Tilvane
