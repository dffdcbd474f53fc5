#pragma once

#include <functional>
#include <string>

#include "Engine/Scene/SceneObject.h"
#include "Modules/Tools/AsyncSemaphore.h"

namespace Tilvane {

class IHapticsService;
class ISfxPlayer;

// Flies a stream of coins or stars to their counter. Flights of one kind play one after another.
class WinScreenCurrencyFlyAnim : public Engine::Component {
 public:
  // Both objects must outlive the flight.
  struct Flight {
    Engine::SceneObject& source;
    Engine::SceneObject& target;
    std::function<void()> playEffect;  // when the first icon is nearly there
    std::function<void()> endEffect;   // when the last has landed
  };

  WinScreenCurrencyFlyAnim(ISfxPlayer& sounds, IHapticsService& haptics)
      : _sounds(sounds), _haptics(haptics) {}

  Engine::Task<> AnimateCurrency(Flight flight) {
    return Animate(std::move(flight), "pictures/coin", _coins);
  }
  Engine::Task<> AnimateLeagueStars(Flight flight) {
    return Animate(std::move(flight), "pictures/star", _stars);
  }

 private:
  Engine::Task<> Animate(Flight flight, std::string picture, Velmora::AsyncSemaphore& queue);
  Engine::Task<> Fly(Engine::SceneObject& icon, int position, Flight& flight);

  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  Velmora::AsyncSemaphore _coins{1}, _stars{1};
};

}  // namespace Tilvane
