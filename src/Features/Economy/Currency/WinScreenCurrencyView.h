#pragma once

#include "Engine/Scene/SceneObject.h"

namespace Tilvane {

// A coin and the amount won.
class WinScreenCurrencyCounter : public Engine::Component {
 public:
  void SetValue(int value);
  Engine::SceneObject& Icon() const { return Object().Get("coinIcon"); }  // where the win's coins start
};

// The win screen's card with the level's coins.
class WinScreenCurrencyView : public Engine::Component {
 public:
  void Initialize(int rewardNum);  // hides the card when there is no reward
  WinScreenCurrencyCounter& Coins() const { return Object().Get<WinScreenCurrencyCounter>("coinsCounter"); }
};

}  // namespace Tilvane
