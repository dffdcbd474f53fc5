#pragma once

#include <functional>

#include "Engine/Async/Task.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {
class Random;
}

namespace Tilvane {

class IHapticsService;
class ISfxPlayer;

// A handful of coins bursts out over a dark backdrop, rests, and flies to the counter.
class CurrencyFlyAnimator : public Engine::Component {
 public:
  CurrencyFlyAnimator(ISfxPlayer& sounds, IHapticsService& haptics, Engine::Random& random)
      : _sounds(sounds), _haptics(haptics), _random(random) {}

  // One flight at a time. Destroying the task clears the screen at once.
  Engine::Task<> SpawnAndMoveResources(int currencyNum, Engine::SceneObject& target,
                                       std::function<void()> onFirstCoin);

 private:
  Engine::Task<> FlyCoin(int index, Engine::SceneObject& target, const std::function<void()>& onLanded);
  Engine::SceneObject& MakeCoin();
  Engine::Task<> FadeBackdrop(float from, float to, float seconds);
  Engine::Task<> PlayCoinEffect();
  void SetShowing(bool isShowing);
  Engine::SceneObject& Back() const { return Object().Parent()->Get("back"); }
  float RandomBetween(float min, float max);

  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  Engine::Random& _random;
};

}  // namespace Tilvane
