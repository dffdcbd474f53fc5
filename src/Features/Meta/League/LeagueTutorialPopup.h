#pragma once

#include "Features/Common/Popups/PopupView.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

// Three pages on how the league works. The button of the last one answers.
class LeagueTutorialPopup : public PopupView<> {
 public:
  Engine::Signal<int, int> LeagueTutorialStep;  // the page that was left, from 1, and the seconds spent on it

 private:
  void PostAwake() override;
  void ShowPage(int page);
  void LeavePage();

  int _page = 0;
  Velmora::DateTime _dateOfOpenScreen;
};

}  // namespace Tilvane
