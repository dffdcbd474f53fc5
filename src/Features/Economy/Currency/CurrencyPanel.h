#pragma once

#include <cstdint>

#include "Engine/Core/Signal.h"
#include "Engine/Motion/Motion.h"
#include "Features/Economy/Currency/PendingCoins.h"

namespace Engine {
class Button;
class CountLabel;
class Particles;
}  // namespace Engine

namespace Tilvane {

class CurrencyService;

// The pill that shows the balance. It counts down by itself, and up only when it is told.
class CurrencyPanel : public Engine::Component {
 public:
  static constexpr float DefaultTextUpdateTime = 0.5f;

  Engine::Signal<> Clicked;

  void Init(CurrencyService& service);

  // A count that still runs is completed first.
  void UpdateCurrencyNum(float time = DefaultTextUpdateTime);  // to the balance, less the pending coins
  void UpdateCurrencyNum(int value, float time);
  PendingCoins HoldBack(int currencyNum);

  void SetInteractable(bool isInteractable);
  Engine::SceneObject& Icon() const { return Object().Get("currencyIcon"); }
  void PlayEffect();
  void EndEffect();

 private:
  void Awake() override;
  int NumberToShow() const;

  Engine::CountLabel* _text = nullptr;
  Engine::Button* _button = nullptr;
  Engine::Particles* _particleSystem = nullptr;
  CurrencyService* _currencyService = nullptr;
  int _lastValue = 0;  // where the latest count ends
  std::int64_t _pending = 0;
  Engine::Connection _clicked, _balanceChanged;
  Engine::Movement _count;
};

}  // namespace Tilvane
