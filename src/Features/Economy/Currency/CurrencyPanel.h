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

// The pill that shows the balance, as wide as that needs. It counts down by itself. Coins that were paid stay
// off it until they arrive.
class CurrencyPanel : public Engine::Component {
 public:
  static constexpr float DefaultTextUpdateTime = 0.5f;

  Engine::Signal<> Clicked;

  void Init(CurrencyService& service);

  // A count that still runs is completed first.
  void UpdateCurrencyNum();  // to the balance
  void UpdateCurrencyNum(int value, float time);
  void CountBy(int change);  // coins that have arrived, or gone; never above the balance

  // The plus fades out only when the panel stays blocked for a while.
  void SetInteractable(bool isInteractable);
  Engine::SceneObject& Icon() const { return Object().Get("currencyIcon"); }
  void PlayEffect();
  void EndEffect();

 private:
  void Awake() override;
  void Arrange() override;
  Engine::Task<> FadePlus(bool isShown);
  int Balance() const;

  Engine::CountLabel* _text = nullptr;
  Engine::Button* _button = nullptr;
  Engine::Particles* _particleSystem = nullptr;
  CurrencyService* _currencyService = nullptr;
  int _lastValue = 0;  // where the latest count ends
  float _plus = 0;     // 1 while the plus is shown
  Engine::Connection _clicked, _balanceChanged;
  Engine::Movement _count, _fade;
};

}  // namespace Tilvane
