#pragma once

#include "Features/Common/Screens/UIPopupScreen.h"
#include "Features/Meta/Race/RaceContainers.h"

namespace Tilvane {

// The race's goal or result, and the time that is left.
class RaceDescriptionView : public Engine::Component {
 public:
  void SetupRaceDescription(const Velmora::DateTime& targetTime, std::string description);
  Engine::Task<> PlaySwitchToFinishDescriptionAnimationAsync(std::string newDescription);
};

// The podium with its chests above the five lanes. Transparent until it is shown.
class RaceScreenView : public UIPopupScreen {
 public:
  void SetupRaceScreen(const RaceDataContainerRemake& race);  // hides the buttons of a finished race
  void SetButtonsEnabled(bool isEnabled);
  void DisableChestByPosition(int positionNumber);

  // Fades in and flies the planes to their progress. The container must outlive the task.
  Engine::Task<> PlayShowRaceScreenAnimationAsync(const RaceDataContainerRemake& race);
  Engine::Task<> PlayHideAnimationAsync() { return AnimateHide(false); }

  Engine::Signal<> CloseButtonClicked, InfoButtonClicked;

  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
};

}  // namespace Tilvane
