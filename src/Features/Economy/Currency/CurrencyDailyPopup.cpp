/*
 * Shows the day's amount and turns the first press of the continue button into an answer and one
 * Clicked signal; paying is left to the subscriber.
 */
#include "Features/Economy/Currency/CurrencyDailyPopup.h"

#include "Engine/Widgets/Label.h"
#include "Features/Economy/Currency/CurrencyService.h"

namespace Tilvane {

void CurrencyDailyPopup::PostAwake() {
  OnClick("continueButton", [this] {
    if (HasAnswer()) return;
    SetAnswer(PlayerClickType::Continue);
    Clicked();
  });
}

void CurrencyDailyPopup::Init(const CurrencyService& service) {
  Object().Get<Engine::Label>("currencyNum").SetText("x " + std::to_string(service.Daily().RewardNum()));
}

}  // namespace Tilvane
