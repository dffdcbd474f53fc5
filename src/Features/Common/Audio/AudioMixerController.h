#pragma once

#include "Engine/Sound/Speaker.h"
#include "Features/Common/Audio/AudioSettings.h"

namespace Tilvane {

// Makes the speaker follow the player's switches.
class AudioMixerController {
 public:
  AudioMixerController(Engine::ISpeaker& speaker, IAudioSettings& settings);

  // From 0, silence, to 1; what lies between is louder than in proportion, as ears are.
  void SetVolume(Engine::SoundGroup group, float volume);

 private:
  Engine::ISpeaker& _speaker;
  Engine::Connection _music, _sfx;
};

}  // namespace Tilvane
