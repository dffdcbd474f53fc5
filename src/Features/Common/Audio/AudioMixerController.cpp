/*
 * Turns the on and off signals of the settings into speaker volumes. The constructor only
 * subscribes and applies no current value, so it must run before the settings raise their signals.
 */
#include "Features/Common/Audio/AudioMixerController.h"

#include "Engine/Motion/Ease.h"

namespace Tilvane {

AudioMixerController::AudioMixerController(Engine::ISpeaker& speaker, IAudioSettings& settings)
    : _speaker(speaker) {
  using enum Engine::SoundGroup;
  _music = settings.MusicStatusChanged.Subscribe([this](bool isOn) { SetVolume(Music, isOn ? 1 : 0); });
  _sfx = settings.SfxStatusChanged.Subscribe([this](bool isOn) { SetVolume(Effects, isOn ? 1 : 0); });
}

void AudioMixerController::SetVolume(Engine::SoundGroup group, float volume) {
  // 0 becomes -80 dB and 1 becomes 0 dB.
  _speaker.SetDecibels(group, Engine::Eases::OutExpo(std::clamp(volume, 0.0f, 1.0f)) * 80 - 80);
}

}  // namespace Tilvane
