#pragma once

#include "Features/Common/Popups/PopupView.h"

namespace Tilvane {

enum class PictureOutOfTimeChoice { Restart, TimerTurnedOff };

// Offers a restart, or to play on without the countdown for coins or a video. The caller answers
// TimerTurnedOff once that is paid for.
class PictureLevelOutOfTimePopup : public PopupView<PictureOutOfTimeChoice> {
 public:
  void Initialize(bool currencyIsEnabled, int priceUnlimitedPictureTimer);
  void ShowSample(Velmora::IFactory&) override { Initialize(true, 150); }

  Engine::Signal<> TurnOffTimerButtonClick;

 private:
  void PostAwake() override;
};

}  // namespace Tilvane
