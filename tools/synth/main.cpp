// synth SCORES FOLDER: plays the scores of a file and writes every sound into the folder, short ones
// as WAV and loops as Ogg Vorbis.

#include <algorithm>
#include <cmath>
#include <iostream>

#include "Instruments.h"
#include "Room.h"
#include "SoundFile.h"

namespace {

float Peak(const Sound& sound) {
  float peak = 0;
  for (const auto& [left, right] : sound) peak = std::max({peak, std::abs(left), std::abs(right)});
  return peak;
}

// The mean level of the loudest 50 ms, about what an ear goes by.
float Loudness(const Sound& sound) {
  constexpr std::size_t window = SampleRate / 20;
  double sum = 0, loudest = 0;
  const auto power = [&](std::size_t i) {
    return (sound[i][0] * sound[i][0] + sound[i][1] * sound[i][1]) / 2;
  };
  for (std::size_t i = 0; i < sound.size(); ++i) {
    sum += power(i);
    if (i >= window) sum -= power(i - window);
    loudest = std::max(loudest, sum);
  }
  return float(std::sqrt(loudest / window));
}

float Decibels(double value) { return float(std::pow(10, value / 20)); }

// All sounds alike in loudness, as far as peaks between -9.5 and -6.5 dB allow.
void Level(Sound& sound) {
  const float peak = Peak(sound);
  if (peak <= 0) throw std::runtime_error("nothing sounds");
  const float gain =
      std::clamp(Decibels(-17) / Loudness(sound), Decibels(-9.5) / peak, Decibels(-6.5) / peak);
  for (auto& sample : sound)
    for (float& side : sample) side *= gain;
}

void FadeOut(Sound& sound) {
  const std::size_t count = sound.size() / 4;
  for (std::size_t i = 0; i < count; ++i)
    for (float& side : sound[sound.size() - 1 - i]) {
      const float part = float(i) / float(count);
      side *= part * part * (3 - 2 * part);
    }
}

}  // namespace

int main(int argc, char** argv) try {
  if (argc != 3) throw std::runtime_error("usage: synth SCORES FOLDER");
  const std::filesystem::path folder = argv[2];
  std::filesystem::create_directories(folder);
  for (const Score& score : ReadScores(argv[1])) {
    Sound sound(std::size_t(std::lround(score.length * SampleRate)));
    for (const Note& note : score.notes) Play(note, score.loops, sound);
    AddRoom(sound, score.room, score.loops);
    if (!score.loops) FadeOut(sound);
    Level(sound);
    if (score.loops)
      WriteOgg(folder / (score.name + ".ogg"), sound);
    else
      WriteWav(folder / (score.name + ".wav"), sound);
  }
} catch (const std::exception& error) {
  std::cerr << "synth: " << error.what() << '\n';
  return 1;
}
