#pragma once

#include <map>
#include <memory>
#include <string>

#include "Engine/Assets/Catalog.h"
#include "Engine/Async/TaskScope.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Sound/Mixer.h"

namespace Engine {

// All that can be heard, by address. Volumes go from 0 to 1.
class ISpeaker {
 public:
  virtual ~ISpeaker() = default;

  // Once, over whatever else sounds.
  virtual void Play(const std::string& address, float volume) = 0;

  // In seconds; 0 for an unknown sound.
  virtual double LengthOf(const std::string& address) = 0;

  // One piece at a time, over and over.
  virtual void PlayMusic(const std::string& address) = 0;
  virtual bool IsMusicPlaying() const = 0;
  virtual void SetMusicVolume(float volume) = 0;

  // Of everything in the group: 0 as it was recorded, -80 silence.
  virtual void SetDecibels(SoundGroup group, float decibels) = 0;
};

// The device's own. Until it is opened, and where there is none, everything goes on as usual, in silence.
class Speaker : public ISpeaker {
 public:
  Speaker(Loop& loop, const Catalog& catalog) : _loop(loop), _catalog(catalog) {}

  // Costs the system some milliseconds and megabytes: on a worker, and better when the player already sees
  // something.
  void Open() { _work.Start(OpenDevice()); }
  bool IsOpening() const { return !_work.IsIdle(); }
  bool IsOpen() const { return _device != nullptr; }

  // While paused it is silent, and music and sounds keep their place.
  void SetPaused(bool isPaused) { _mixer->SetPaused(isPaused); }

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
  std::shared_ptr<void> _device;
  TaskScope _work;
};

}  // namespace Engine
