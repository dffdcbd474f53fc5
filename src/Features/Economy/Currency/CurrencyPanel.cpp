#include "Features/Economy/Currency/CurrencyPanel.h"

#include <algorithm>

#include "Engine/Core/Saturate.h"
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
    if (newBalance < oldBalance) CountBy(newBalance - oldBalance);
  });
}

int CurrencyPanel::Balance() const {
  return _currencyService ? std::max(_currencyService->Core().Balance(), 0) : 0;
}

void CurrencyPanel::UpdateCurrencyNum(float time) { UpdateCurrencyNum(Balance(), time); }

void CurrencyPanel::CountBy(int change) {
  UpdateCurrencyNum(std::clamp(Engine::AddSaturated(_lastValue, change), 0, Balance()),
                    DefaultTextUpdateTime);
}

void CurrencyPanel::UpdateCurrencyNum(int value, float time) {
  if (value == _lastValue && time > 0) return;
  _text->SetValue(std::exchange(_lastValue, value));
  _count.Start(_text->CountTo(value, time < -1 ? DefaultTextUpdateTime : time));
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
