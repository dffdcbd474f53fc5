/*
 * Reads sounds that are already in the playback format: a WAV whole into memory, an Ogg Vorbis
 * file piece by piece through a function that holds the open file. Nothing is resampled, so a file
 * with another rate or channel count gives the same empty result as a missing one.
 */
#include "Engine/Sound/SoundFiles.h"

#include <SDL_audio.h>
#include <algorithm>
#include <cstring>
#include <memory>
#include <tuple>
#include <vorbis/vorbisfile.h>

namespace Engine {

Samples ReadWav(const std::string& path) {
  SDL_AudioSpec form{};
  Uint8* data = nullptr;
  Uint32 size = 0;
  Samples samples;
  if (SDL_LoadWAV(path.c_str(), &form, &data, &size) &&
      std::tuple(form.freq, form.format, form.channels) == std::tuple(SampleRate, AUDIO_S16, 2)) {
    samples.resize(size / sizeof(std::int16_t));
    std::memcpy(samples.data(), data, samples.size() * sizeof(std::int16_t));
  }
  // This also runs when the WAV was loaded but has another format, so its buffer doesn't leak.
  SDL_FreeWAV(data);
  return samples;
}

SampleStream OpenLoop(const std::string& path) {
  // The stream function can be copied, so its copies share the file, and the last one closes it.
  const std::shared_ptr<OggVorbis_File> file(new OggVorbis_File{}, [](OggVorbis_File* opened) {
    ov_clear(opened);
    delete opened;
  });
  if (ov_fopen(path.c_str(), file.get()) != 0 || ov_info(file.get(), -1)->channels != 2 ||
      ov_info(file.get(), -1)->rate != SampleRate) {
    return {};
  }
  return [file](std::span<std::int16_t> samples) {
    // Stops after a second rewind without samples: the file is empty or broken.
    for (int beginnings = 0; !samples.empty() && beginnings < 2;) {
      int section = 0;
      // One read may return less than asked for, so the loop goes on with the rest: 4096 bytes are
      // 2048 samples.
      const long bytes =
          ov_read(file.get(), reinterpret_cast<char*>(samples.data()), static_cast<int>(samples.size_bytes()),
                  0, sizeof(std::int16_t), 1, &section);
      if (bytes > 0) {
        samples = samples.subspan(static_cast<std::size_t>(bytes) / sizeof(std::int16_t));
        beginnings = 0;
      } else {
        ov_pcm_seek(file.get(), 0);
        ++beginnings;
      }
    }
    // By now this is only the part that wasn't filled.
    std::ranges::fill(samples, std::int16_t{0});
  };
}

}  // namespace Engine
