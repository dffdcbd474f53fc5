/*
 * Keeps a coin counter in step with the balance and sizes its pill around the number. Init binds
 * the service and writes the balance at once; after that the subscription counts drops down, while
 * rises wait until a caller uses CountBy or UpdateCurrencyNum. These all end in the overload with
 * a value and a time, which moves _lastValue. Separately, SetInteractable starts FadePlus, which
 * moves _plus, and Arrange turns _plus and the text's size into widths.
 */
#include "Features/Economy/Currency/CurrencyPanel.h"

#include <algorithm>

#include "Engine/Core/Saturate.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/CountLabel.h"
#include "Engine/Widgets/Particles.h"
#include "Features/Economy/Currency/CurrencyService.h"

namespace Tilvane {

namespace {
constexpr float TextStart = 104;
constexpr float MaxTextWidth = 152, MaxTextWidthWithoutPlus = 210;
constexpr float EndWithPlus = 102, End = 42;  // behind the text
constexpr float ShortBlock = 0.5f, PlusFadeTime = 0.2f;
}  // namespace

void CurrencyPanel::Awake() {
  _text = &Object().Get<Engine::CountLabel>("currencyText");
  _button = &Object().Get<Engine::Button>("currencyButton");
  _particleSystem = &Object().Get<Engine::Particles>("sparkle");
  _clicked = _button->Clicked.Subscribe([this] { Clicked(); });
  SetInteractable(false);
}

void CurrencyPanel::Init(CurrencyService& service) {
  _currencyService = &service;
  UpdateCurrencyNum(Balance(), 0);
  _balanceChanged = service.Core().BalanceChanged.Subscribe([this](int oldBalance, int newBalance) {
    if (newBalance < oldBalance) CountBy(newBalance - oldBalance);
  });
}

int CurrencyPanel::Balance() const {
  return _currencyService ? std::max(_currencyService->Core().Balance(), 0) : 0;
}

void CurrencyPanel::UpdateCurrencyNum() { UpdateCurrencyNum(Balance(), DefaultTextUpdateTime); }

void CurrencyPanel::CountBy(int change) {
  // The sum saturates before the clamp, so a huge change can't wrap round. With 100 as the last
  // value and a balance of 150, CountBy(80) ends at 150 and CountBy(-120) at 0.
  UpdateCurrencyNum(std::clamp(Engine::AddSaturated(_lastValue, change), 0, Balance()),
                    DefaultTextUpdateTime);
}

void CurrencyPanel::UpdateCurrencyNum(int value, float time) {
  // A repeated target leaves a running count alone. A time of 0 passes, so Init writes the text
  // even when the balance equals the initial 0.
  if (value == _lastValue && time > 0) return;
  // The label is put on the old target while the new one is stored, so the next count starts where
  // the last should have ended.
  _text->SetValue(std::exchange(_lastValue, value));
  _count.Start(_text->CountTo(value, time));
}

void CurrencyPanel::SetInteractable(bool isInteractable) {
  // Compared before the button changes below, so a repeated call doesn't start the fade again.
  if (_button->IsInteractable() != isInteractable) _fade.Start(FadePlus(isInteractable));
  _button->SetInteractable(isInteractable);
  Engine::Group group = Object().GetGroup();
  group.catchesTouches = isInteractable;
  Object().SetGroup(group);
}

Engine::Task<> CurrencyPanel::FadePlus(bool isShown) {
  if (!isShown) co_await Engine::Pause(Object(), ShortBlock);
  Engine::SceneObject& plus = Object().Get("plus");
  plus.SetActive(true);
  // Starts from the present _plus, not from 0 or 1, so a fade that begins halfway doesn't jump.
  co_await Engine::Animate(Object(), PlusFadeTime, Engine::Eases::OutQuad,
                           [=, this, &plus, from = _plus](float part) {
                             _plus = Engine::Mix(from, isShown ? 1.0f : 0.0f, part);
                             // At a _plus of 0.5 the alpha is still 0, at 0.75 it is 0.5.
                             plus.SetAlpha(std::max(2 * _plus - 1, 0.0f));  // once the pill has room for it
                           });
  plus.SetActive(isShown);
}

void CurrencyPanel::Arrange() {
  // _text is null until Awake has run.
  if (!_text) return;
  const float height = Object().Size().y;
  const float width =
      std::min(_text->Object().PreferredSize().x, Engine::Mix(MaxTextWidthWithoutPlus, MaxTextWidth, _plus));
  _text->Object().SetSize({width, height});
  // For a text 100 wide this gives 104 + 100 + 42 = 246 without the plus and 104 + 100 + 102 = 306
  // with it.
  Object().SetSize({TextStart + width + Engine::Mix(End, EndWithPlus, _plus), height});
}

void CurrencyPanel::PlayEffect() {
  _particleSystem->Object().SetActive(true);
  _particleSystem->Play();
}

void CurrencyPanel::EndEffect() { _particleSystem->Object().SetActive(false); }

}  // namespace Tilvane
