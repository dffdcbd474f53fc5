#pragma once

#include "Engine/Motion/Motion.h"
#include "Engine/Sound/Speaker.h"

namespace Tilvane {

class IMusicPlayer {
 public:
  virtual ~IMusicPlayer() = default;
  virtual bool IsPlaying() const = 0;
  virtual void Play() = 0;
};

// Plays the background music with a fade-in. The player's switch mutes it in the mixer without stopping it.
class MusicPlayer : public IMusicPlayer {
 public:
  static constexpr float FadeDelay = 0.5f;
  static constexpr float FadeTime = 5;
  static constexpr float VolumeTarget = 0.48f;

  MusicPlayer(Engine::ISpeaker& speaker, Engine::Loop& loop) : _speaker(speaker), _loop(loop) {}

  bool IsPlaying() const override { return _speaker.IsMusicPlaying(); }
  void Play() override;

 private:
  Engine::Task<> FadeIn();

  Engine::ISpeaker& _speaker;
  Engine::Loop& _loop;
  Engine::Movement _fade;
};

}  // namespace Tilvane
