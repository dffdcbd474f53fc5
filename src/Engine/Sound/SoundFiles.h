#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <vector>

namespace Engine {

// All our sounds are kept in the form in which they are played: stereo, left and right in turn, 48 000 of
// each a second.
inline constexpr int SampleRate = 48000;
using Samples = std::vector<std::int16_t>;

// Empty when there is no such WAV.
Samples ReadWav(const std::string& path);

// Fills what it is given with what comes next.
using SampleStream = std::function<void(std::span<std::int16_t>)>;

// An Ogg Vorbis file that is read while it plays, and again from its beginning when it ends. An empty
// function when there is no such file.
SampleStream OpenLoop(const std::string& path);

}  // namespace Engine
