/*
 * Takes the place of the sound output and keeps played sounds in order, but only the latest music,
 * music volume and level of each group.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Sound/Speaker.h"

// Records the sounds that the game plays.
class RecordingSpeaker : public Engine::ISpeaker {
 public:
  void Play(const std::string& address, float volume) override { played.push_back(address); }
  // An address without a length from the test gets zero, and an entry in the map.
  double LengthOf(const std::string& address) override { return lengths[address]; }
  void PlayMusic(const std::string& address) override { music = address; }
  bool IsMusicPlaying() const override { return !music.empty(); }
  void SetMusicVolume(float volume) override { musicVolume = volume; }
  void SetDecibels(Engine::SoundGroup group, float value) override { decibels[group] = value; }

  std::vector<std::string> played;
  std::map<std::string, double> lengths;
  std::string music;
  float musicVolume = 1;
  std::map<Engine::SoundGroup, float> decibels;
};
