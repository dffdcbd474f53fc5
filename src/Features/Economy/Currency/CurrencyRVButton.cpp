/*
 * Switches a button between an offer and a countdown. Init finds the two groups and writes the
 * reward once; UpdateState, also run by Update, then asks the service anew and shows one group or
 * the other.
 */
#include "Features/Economy/Currency/CurrencyRVButton.h"

#include "Engine/Widgets/Label.h"
#include "Features/Economy/Currency/CurrencyService.h"

namespace Tilvane {

void CurrencyRVButton::Init(CurrencyService& service) {
  _currencyService = &service;
  _get = &Object().Get("get");
  _timer = &Object().Get("timer");
  if (const Engine::SceneObject* text = _get->FindBelow("getText")) {
    text->Find<Engine::Label>()->SetText("+" + std::to_string(service.RV().RewardNum()));
  }
  UpdateState();
}

Engine::Button& CurrencyRVButton::Button() const { return *Object().Find<Engine::Button>(); }

void CurrencyRVButton::UpdateState() {
  // Update may come before Init, when the groups are still null too.
  if (!_currencyService) return;
  ICurrencyRV& videos = _currencyService->RV();
  const bool isAvailable = videos.IsAvailable();
  _get->SetActive(isAvailable);
  _timer->SetActive(!isAvailable);
  Button().SetInteractable(isAvailable);
  if (isAvailable) return;
  const auto seconds = std::chrono::floor<std::chrono::seconds>(videos.ResetTimeLeft());
  // The text is built only when the whole second changes; the empty optional lets the first one
  // through.
  if (std::exchange(_lastTimerSeconds, seconds) != seconds) {
    _timer->Get<Engine::Label>("timerText").SetText(videos.ResetTimeText());
  }
}

}  // namespace Tilvane
