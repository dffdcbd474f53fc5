#pragma once

#include <map>
#include <memory>
#include <string>

#include "Engine/Assets/Catalog.h"
#include "Engine/Async/TaskScope.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Sound/Mixer.h"

namespace Engine {

// Plays sounds by address. Volumes range from 0 to 1.
class ISpeaker {
 public:
  virtual ~ISpeaker() = default;

  // Plays the sound once, mixed with any others.
  virtual void Play(const std::string& address, float volume) = 0;

  // In seconds; 0 for an unknown sound.
  virtual double LengthOf(const std::string& address) = 0;

  // Loops the music, replacing the previous one.
  virtual void PlayMusic(const std::string& address) = 0;
  virtual bool IsMusicPlaying() const = 0;
  virtual void SetMusicVolume(float volume) = 0;

  // The gain of a group: 0 is unchanged, -80 is silence.
  virtual void SetDecibels(SoundGroup group, float decibels) = 0;
};

// The device's audio output. Before Open, or without an audio device, all calls work but nothing is heard.
class Speaker : public ISpeaker {
 public:
  Speaker(Loop& loop, const Catalog& catalog) : _loop(loop), _catalog(catalog) {}

  // Opens the device on a worker thread. That costs milliseconds and megabytes, so call it after the first
  // frame.
  void Open() { _work.Start(OpenDevice()); }
  bool IsOpening() const { return !_work.IsIdle(); }
  bool IsOpen() const { return _device != nullptr; }

  // While paused it is silent, and music and sounds keep their place.
  void SetPaused(bool isPaused) { _mixer->SetPaused(_isPaused = isPaused); }
  bool IsPaused() const { return _isPaused; }

  void Play(const std::string& address, float volume) override;
  double LengthOf(const std::string& address) override;
  void PlayMusic(const std::string& address) override;
  bool IsMusicPlaying() const override { return _isMusicPlaying; }
  void SetMusicVolume(float volume) override { _mixer->SetMusicVolume(volume); }
  void SetDecibels(SoundGroup group, float decibels) override { _mixer->SetDecibels(group, decibels); }

 private:
  Task<> OpenDevice();
  const std::shared_ptr<const Samples>& Find(const std::string& address);

  Loop& _loop;
  const Catalog& _catalog;
  std::map<std::string, std::shared_ptr<const Samples>> _sounds;
  std::shared_ptr<Mixer> _mixer = std::make_shared<Mixer>();
  bool _isMusicPlaying = false;
  bool _isPaused = false;
  std::shared_ptr<void> _device;
  TaskScope _work;
};

}  // namespace Engine
