/*
 * Mixes one music stream and any number of playing sounds into a float buffer. The setters only
 * store state under the mutex, and Fill reads it under the same mutex, so a change is heard from
 * the next buffer on. Fill also remembers the volumes it ended with, which are the start of the
 * next buffer's ramp.
 */
#include "Engine/Sound/Mixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Engine {

namespace {

constexpr float Silence = -80;  // decibels

// Mixes the samples into the output. A volume change is ramped over the buffer to avoid a click.
void Add(std::span<const std::int16_t> samples, std::span<float> out, float from, float to) {
  // The ramp spans the whole buffer even when the sound ends sooner. From 0 to 1 over 4 samples
  // the factors are 0, 0.25, 0.5 and 0.75, and the next buffer starts at 1.
  const float step = (to - from) / static_cast<float>(out.size());
  for (std::size_t i = 0; i < samples.size(); ++i) {
    out[i] += static_cast<float>(samples[i]) / 32768 * (from + step * static_cast<float>(i));
  }
}

}  // namespace

void Mixer::Play(std::shared_ptr<const Samples> sound, float volume) {
  const std::lock_guard lock(_mutex);
  _voices.push_back({std::move(sound), volume});
}

void Mixer::SetMusic(SampleStream music) {
  const std::lock_guard lock(_mutex);
  _music = std::move(music);
}

void Mixer::SetMusicVolume(float volume) {
  const std::lock_guard lock(_mutex);
  _musicVolume = volume;
}

void Mixer::SetDecibels(SoundGroup group, float decibels) {
  const std::lock_guard lock(_mutex);
  // A gain of -20 becomes 0.1. At -80 and below the factor is exactly 0, which lets Fill stop
  // reading the music.
  _groups[static_cast<std::size_t>(group)] = decibels > Silence ? std::pow(10.0f, decibels / 20) : 0;
}

void Mixer::SetPaused(bool isPaused) {
  const std::lock_guard lock(_mutex);
  _isPaused = isPaused;
}

void Mixer::Fill(std::span<float> out) {
  std::ranges::fill(out, 0.0f);
  const std::lock_guard lock(_mutex);
  // Returning before the exchange keeps the heard volumes and all positions for the time after the
  // pause.
  if (_isPaused) return;
  const auto [music, effects] = Volumes{_musicVolume * _groups[0], _groups[1]};
  const auto [musicBefore, effectsBefore] = std::exchange(_heard, {music, effects});
  // Muted music is paused, which saves decoding it.
  if (_music && (music > 0 || musicBefore > 0)) {
    _musicSamples.resize(out.size());
    _music(_musicSamples);
    Add(_musicSamples, out, musicBefore, music);
  }
  for (Voice& voice : _voices) {
    const auto left = std::span(*voice.sound).subspan(voice.position);
    const auto next = left.first(std::min(left.size(), out.size()));
    Add(next, out, voice.volume * effectsBefore, voice.volume * effects);
    voice.position += next.size();
  }
  // Finished sounds are removed only after the loop, and an empty sound goes in its first buffer.
  std::erase_if(_voices, [](const Voice& voice) { return voice.position == voice.sound->size(); });
  for (float& sample : out) sample = std::clamp(sample, -1.0f, 1.0f);
}

}  // namespace Engine
