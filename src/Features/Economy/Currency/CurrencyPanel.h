#pragma once

#include "Engine/Core/Signal.h"
#include "Engine/Motion/Motion.h"

namespace Engine {
class Button;
class CountLabel;
class Particles;
}  // namespace Engine

namespace Tilvane {

class CurrencyService;

// The pill that shows the balance. It counts down by itself. Coins that were paid stay off it until they
// arrive.
class CurrencyPanel : public Engine::Component {
 public:
  static constexpr float DefaultTextUpdateTime = 0.5f;

  Engine::Signal<> Clicked;

  void Init(CurrencyService& service);

  // A count that still runs is completed first.
  void UpdateCurrencyNum(float time = DefaultTextUpdateTime);  // to the balance
  void UpdateCurrencyNum(int value, float time);
  void CountBy(int change);  // coins that have arrived, or gone; never above the balance

  void SetInteractable(bool isInteractable);
  Engine::SceneObject& Icon() const { return Object().Get("currencyIcon"); }
  void PlayEffect();
  void EndEffect();

 private:
  void Awake() override;
  int Balance() const;

  Engine::CountLabel* _text = nullptr;
  Engine::Button* _button = nullptr;
  Engine::Particles* _particleSystem = nullptr;
  CurrencyService* _currencyService = nullptr;
  int _lastValue = 0;  // where the latest count ends
  Engine::Connection _clicked, _balanceChanged;
  Engine::Movement _count;
};

}  // namespace Tilvane
