#pragma once

#include "Engine/Sound/Speaker.h"
#include "Features/Common/Audio/AudioSettings.h"

namespace Tilvane {

// Applies the player's music and sound switches to the speaker.
class AudioMixerController {
 public:
  AudioMixerController(Engine::ISpeaker& speaker, IAudioSettings& settings);

  // From 0 (silence) to 1; converted to decibels.
  void SetVolume(Engine::SoundGroup group, float volume);

 private:
  Engine::ISpeaker& _speaker;
  Engine::Connection _music, _sfx;
};

}  // namespace Tilvane
