#pragma once

#include <array>
#include <vector>

inline constexpr int SampleRate = 48000;

// Stereo: one array of left and right for every sample.
using Sound = std::vector<std::array<float, 2>>;
