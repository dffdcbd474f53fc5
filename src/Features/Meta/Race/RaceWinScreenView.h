#pragma once

#include "Features/Common/Screens/UIPopupScreen.h"
#include "Features/Meta/Race/RaceContainers.h"

namespace Tilvane {

// A winner's chest leaves the podium and opens. A position other than 1 to 3 throws std::out_of_range.
class RaceWinScreenView : public UIPopupScreen {
 public:
  Engine::Task<> PlayShowAnimationAsync(int positionNumber, std::span<const RewardData> rewards);
  Engine::Task<> PlayWinPopupAnimationAsync(int positionNumber);
  Engine::Task<> PlayHideAnimationAsync() { return AnimateHide(false); }

  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override { Object().SetAlpha(0); }
};

}  // namespace Tilvane
