// Listens to the finished sounds by measuring them.

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <numbers>
#include <string>
#include <vorbis/vorbisfile.h>

#include "Sound.h"

namespace {

// Takes interleaved 16-bit samples, left before right, 4 bytes for a pair; an incomplete pair at
// the end is dropped. The bytes are copied because a string need not be aligned for 16-bit values.
Sound FromPcm(const std::string& data) {
  Sound sound(data.size() / 4);
  for (std::size_t i = 0; i < sound.size(); ++i) {
    std::int16_t sides[2];
    std::memcpy(sides, &data[i * 4], 4);
    sound[i] = {sides[0] / 32768.f, sides[1] / 32768.f};
  }
  return sound;
}

// Skips the 44 bytes of header that WriteWav puts before the samples. A missing file gives an
// empty sound, which the tests refuse.
Sound ReadWav(const std::string& name) {
  std::ifstream in(SOUNDS "/" + name + ".wav", std::ios::binary);
  const std::string data{std::istreambuf_iterator(in), {}};
  return data.size() > 44 ? FromPcm(data.substr(44)) : Sound();
}

Sound ReadOgg(const std::string& name) {
  OggVorbis_File file;
  if (ov_fopen((SOUNDS "/" + name + ".ogg").c_str(), &file)) return {};
  std::string data;
  char part[4096];
  int stream;
  // Asks for little-endian, 16-bit, signed samples. One call may give less than the buffer holds,
  // so it goes on until 0, the end, or a negative error.
  for (long size; (size = ov_read(&file, part, sizeof part, 0, 2, 1, &stream)) > 0;)
    data.append(part, std::size_t(size));
  ov_clear(&file);
  return FromPcm(data);
}

// The floor keeps silence finite, at -180 dB.
double Decibels(double amplitude) { return 20 * std::log10(std::max(amplitude, 1e-9)); }

double Peak(const Sound& sound) {
  float peak = 0;
  for (const auto& [left, right] : sound) peak = std::max({peak, std::abs(left), std::abs(right)});
  return Decibels(peak);
}

// A sum, not a mean: callers divide by the window or compare ranges of equal length. A range may
// reach past the end, where it counts as silence.
double Power(const Sound& sound, std::size_t from, std::size_t to) {
  double sum = 0;
  for (std::size_t i = from; i < std::min(to, sound.size()); ++i)
    sum += (sound[i][0] * sound[i][0] + sound[i][1] * sound[i][1]) / 2;
  return sum;
}

// The loudest 50 ms: a window of 2400 samples that moves on by 300.
double Loudness(const Sound& sound) {
  constexpr std::size_t window = SampleRate / 20;
  double loudest = 0;
  for (std::size_t at = 0; at < sound.size(); at += window / 8)
    loudest = std::max(loudest, Power(sound, at, at + window));
  return Decibels(std::sqrt(loudest / window));
}

// The share of the energy below 300 Hz, by two low-pass filters in a row.
double LowShare(const Sound& sound) {
  Sound low = sound;
  const double turn = 2 * std::numbers::pi * 300 / SampleRate;
  // These two qualities together make a fourth-order Butterworth filter. The second pass filters
  // what the first left in `low`, and each side starts with fresh state.
  for (const double quality : {.5412, 1.3066})
    for (std::size_t side = 0; side < 2; ++side) {
      const double alpha = std::sin(turn) / (2 * quality), a0 = 1 + alpha, b = (1 - std::cos(turn)) / 2;
      double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
      for (auto& sample : low) {
        const double x = sample[side];
        const double y = (b * x + 2 * b * x1 + b * x2 + 2 * std::cos(turn) * y1 - (1 - alpha) * y2) / a0;
        // The older values must be moved on before the newer ones replace them.
        x2 = x1, x1 = x, y2 = y1, y1 = y;
        sample[side] = float(y);
      }
    }
  return Power(low, 0, low.size()) / Power(sound, 0, sound.size());
}

struct Preset {
  const char* name;
  double shortest, longest;  // seconds
};

const Preset Presets[] = {
    {"UIClick", .06, .15},
    {"TilePickUp", .06, .15},
    {"TileDrop", .06, .15},
    {"WinScreenOpening", .3, 3},
    {"WinScreenOpened", .3, 3},
    {"LoseScreenOpened", .3, 3},
    {"ValidationProccess", .3, 2},
    {"ValidationPicture", .3, 2},
    {"ValidationColor", .3, 2},
    {"NewTilesAfterValidation", .3, 2},
    {"HintUse", .3, 2},
    {"PopupOpened", .2, 1},
    {"LevelStart", .3, 2},
    {"CurrencyAnim", .2, 1},
};

TEST(Sounds, PresetsAreSoftAlikeAndClean) {
  // Both start outside the range expected of the sounds, so the first sound replaces them.
  double quietest = 0, loudest = -100;
  for (const Preset& preset : Presets) {
    SCOPED_TRACE(preset.name);
    const Sound sound = ReadWav(preset.name);
    // Ends the whole test, since the lines below need samples; the EXPECT lines let the other
    // presets be measured too.
    ASSERT_FALSE(sound.empty());
    const double length = double(sound.size()) / SampleRate;
    EXPECT_GE(length, preset.shortest);
    EXPECT_LE(length, preset.longest);
    // Half a decibel wider on either side than the peaks that Level in main.cpp allows.
    EXPECT_GE(Peak(sound), -10);
    EXPECT_LE(Peak(sound), -6);
    EXPECT_LT(LowShare(sound), .03);
    // No click: next to nothing in the first and last sample and in the last two milliseconds.
    EXPECT_LT(Peak({sound.front(), sound.back()}), -60);
    EXPECT_LT(Peak({sound.end() - 96, sound.end()}), -50);
    quietest = std::min(quietest, Loudness(sound));
    loudest = std::max(loudest, Loudness(sound));
  }
  EXPECT_LT(loudest - quietest, 5);
}

TEST(Sounds, MusicLoopsWithoutASeam) {
  for (const char* name : {"Music1", "Music2"}) {
    SCOPED_TRACE(name);
    const Sound sound = ReadOgg(name);
    ASSERT_FALSE(sound.empty());
    // Whole seconds, rounded down: 70.9 seconds still pass as 70.
    EXPECT_GE(sound.size() / SampleRate, 40u);
    EXPECT_LE(sound.size() / SampleRate, 70u);
    EXPECT_GE(Peak(sound), -10);
    EXPECT_LE(Peak(sound), -6);

    // The end leads on to the start: no jump, and the last notes sound on there before the first
    // new one has risen.
    const auto& [left, right] = sound.front();
    // Carries the line through the last two samples one step further. After .010 and .012 the
    // first sample should be near .014, give or take .004.
    EXPECT_NEAR(left, 2 * sound.back()[0] - sound[sound.size() - 2][0], .004);
    EXPECT_NEAR(right, 2 * sound.back()[1] - sound[sound.size() - 2][1], .004);
    const std::size_t moment = SampleRate / 1000;
    // Compares the first 48 samples with the last 48. A quarter of the power is a fall of about 6
    // dB, so a start from silence fails.
    EXPECT_GT(Power(sound, 0, moment), Power(sound, sound.size() - moment, sound.size()) / 4);
  }
}

}  // namespace
