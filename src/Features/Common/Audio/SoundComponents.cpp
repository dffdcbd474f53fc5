/*
 * Turns interface events into calls of the injected player that nobody waits for. Two components
 * subscribe once in Awake, while the third plays directly at every OnEnable.
 */
#include "Features/Common/Audio/SoundComponents.h"

#include "Engine/Widgets/Toggle.h"
#include "Features/Common/Audio/SfxPlayer.h"

namespace Tilvane {

void ButtonAudio::Awake() {
  _click = Object().Find<Engine::Button>()->Clicked.Subscribe([this] { _player.Play(_sound); });
}

void ToggleAudio::Awake() {
  // The new state is ignored, so on and off sound alike.
  _change = Object().Find<Engine::Toggle>()->Changed.Subscribe([this](bool) { _player.Play(_sound); });
}

void StateEnterAudio::OnEnable() { _player.Play(_sound); }

}  // namespace Tilvane
