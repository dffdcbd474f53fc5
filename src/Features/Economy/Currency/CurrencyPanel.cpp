#include "Features/Economy/Currency/CurrencyPanel.h"

#include <algorithm>

#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/CountLabel.h"
#include "Engine/Widgets/Particles.h"
#include "Features/Economy/Currency/CurrencyService.h"

namespace Tilvane {

namespace {
constexpr float TextWidth = 152, TextWidthWithoutPlus = 210;
}

void CurrencyPanel::Awake() {
  _text = &Object().Get<Engine::CountLabel>("currencyText");
  _button = &Object().Get<Engine::Button>("currencyButton");
  _particleSystem = &Object().Get<Engine::Particles>("sparkle");
  _clicked = _button->Clicked.Subscribe([this] { Clicked(); });
  SetInteractable(false);
}

void CurrencyPanel::Init(CurrencyService& service) {
  _currencyService = &service;
  UpdateCurrencyNum(0);
  _balanceChanged = service.Core().BalanceChanged.Subscribe([this](int oldBalance, int newBalance) {
    if (newBalance < oldBalance) UpdateCurrencyNum();
  });
}

int CurrencyPanel::NumberToShow() const {
  if (!_currencyService) return 0;
  return static_cast<int>(std::max<std::int64_t>(_currencyService->Core().Balance() - _pending, 0));
}

void CurrencyPanel::UpdateCurrencyNum(float time) { UpdateCurrencyNum(NumberToShow(), time); }

void CurrencyPanel::UpdateCurrencyNum(int value, float time) {
  if (value == _lastValue && time > 0) return;
  _text->SetValue(std::exchange(_lastValue, value));
  _count.Start(_text->CountTo(value, time < -1 ? DefaultTextUpdateTime : time));
}

PendingCoins CurrencyPanel::HoldBack(int currencyNum) {
  const int amount = std::max(currencyNum, 0);
  _pending += amount;
  if (_lastValue > NumberToShow()) UpdateCurrencyNum(0);
  return {amount, Velmora::Disposable([this, amount, alive = Object().Weak()] {
            if (alive.expired()) return;
            _pending -= amount;
            UpdateCurrencyNum();
          })};
}

void CurrencyPanel::SetInteractable(bool isInteractable) {
  _button->SetInteractable(isInteractable);
  Object().Get("plus").SetActive(isInteractable);
  _text->Object().SetSize({isInteractable ? TextWidth : TextWidthWithoutPlus, Object().Size().y});
  Engine::Group group = Object().GetGroup();
  group.catchesTouches = isInteractable;
  Object().SetGroup(group);
}

void CurrencyPanel::PlayEffect() {
  _particleSystem->Object().SetActive(true);
  _particleSystem->Play();
}

void CurrencyPanel::EndEffect() { _particleSystem->Object().SetActive(false); }

}  // namespace Tilvane
