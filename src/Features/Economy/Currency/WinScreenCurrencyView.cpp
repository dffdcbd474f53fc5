/*
 * Writes the amount won, 25 as "+ 25", and shows the card only for a reward above 0.
 */
#include "Features/Economy/Currency/WinScreenCurrencyView.h"

#include "Engine/Core/Format.h"
#include "Engine/Widgets/Label.h"

namespace Tilvane {

void WinScreenCurrencyCounter::SetValue(int value) {
  Object().Get<Engine::Label>("coinsText").SetText(Engine::Fill("+ {0}", value));
}

void WinScreenCurrencyView::Initialize(int rewardNum) {
  // Set before the card is shown, so it doesn't appear with an old amount.
  Coins().SetValue(rewardNum);
  Object().SetActive(rewardNum > 0);
}

}  // namespace Tilvane
