#pragma once

#include <array>
#include <memory>
#include <mutex>

#include "Engine/Sound/SoundFiles.h"

namespace Engine {

enum class SoundGroup { Music, Effects };

// Mixes music and effects. Fill is called on the audio thread, everything else on the main thread.
class Mixer {
 public:
  void Play(std::shared_ptr<const Samples> sound, float volume);
  void SetMusic(SampleStream music);
  void SetMusicVolume(float volume);
  void SetDecibels(SoundGroup group, float decibels);
  void SetPaused(bool isPaused);

  // Writes the next interleaved stereo samples, from -1 to 1.
  void Fill(std::span<float> out);

 private:
  struct Voice {
    std::shared_ptr<const Samples> sound;
    float volume;
    std::size_t position = 0;
  };
  using Volumes = std::array<float, 2>;  // by group

  std::mutex _mutex;
  SampleStream _music;
  Samples _musicSamples;
  std::vector<Voice> _voices;
  bool _isPaused = false;
  float _musicVolume = 1;
  Volumes _groups{1, 1};
  Volumes _heard{1, 1};  // the volumes that the last Fill ended with
};

}  // namespace Engine
