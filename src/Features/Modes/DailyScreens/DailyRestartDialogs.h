#pragma once

#include "Features/Common/Screens/UIPopupScreen.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

// Asks whether a daily puzzle should start over. Its buttons only hide it; the answer is read afterwards.
class DailyChallengeRestartDialog : public UIPopupScreen {
 public:
  void Show() override { Object().Work().Start(AnimateShow()); }
  bool IsRestartConfirmed() const { return _isRestartConfirmed; }

 private:
  void PostAwake() override;

  bool _isRestartConfirmed = false;
};

// The same question about a day of the calendar.
class DailyChallengeCalendarRestartDialog : public DailyChallengeRestartDialog {
 public:
  void SetDate(const Velmora::DateTime& date);
  void ShowSample(Velmora::IFactory&) override;
};

}  // namespace Tilvane
