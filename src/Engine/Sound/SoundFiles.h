#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <vector>

namespace Engine {

// All sounds are stored in the playback format: interleaved stereo at 48 kHz.
inline constexpr int SampleRate = 48000;
using Samples = std::vector<std::int16_t>;

// Empty when there is no such WAV.
Samples ReadWav(const std::string& path);

// Fills the buffer with the next samples.
using SampleStream = std::function<void(std::span<std::int16_t>)>;

// Streams an Ogg Vorbis file in an endless loop. Returns an empty function when there is no such file.
SampleStream OpenLoop(const std::string& path);

}  // namespace Engine
