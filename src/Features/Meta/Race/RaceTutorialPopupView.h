#pragma once

#include "Features/Common/Screens/UIPopupScreen.h"
#include "Features/Meta/Race/RaceContainers.h"

namespace Tilvane {

// Two pages: how to fly ahead, and what there is to win. Transparent until it is shown.
class RaceTutorialPopupView : public UIPopupScreen {
 public:
  // Each counts one step.
  void PrepareFirstPage() { OpenPage(true); }
  void PrepareSecondPage() { OpenPage(false); }

  Engine::Task<> ShowTutorialPopupAsync(std::span<const RewardData> rewards);
  Engine::Task<> HideTutorialPopupAsync() { return AnimateHide(false); }

  // A page's button was tapped: the step, from 1, and the whole seconds for which the page was open.
  Engine::Signal<int, int> RaceTutorialStep;

  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
  void OpenPage(bool isFirst);

  int _currentStep = 0;
  Velmora::DateTime _dateOfOpenScreen;
};

}  // namespace Tilvane
