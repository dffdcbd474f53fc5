/*
 * Runs once as a startup step and completes without waiting for the fade-in.
 */
#pragma once

#include "Features/Common/Audio/MusicPlayer.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

// Starts the music when the game does.
class AudioInitializer : public Velmora::IBootstrapInitialize {
 public:
  explicit AudioInitializer(IMusicPlayer& musicPlayer) : _musicPlayer(musicPlayer) {}

  Engine::Task<> Initialize() override {
    // Play sets the volume to 0 and fades in again, which would interrupt music that is already
    // running.
    if (!_musicPlayer.IsPlaying()) _musicPlayer.Play();
    co_return;
  }

 private:
  IMusicPlayer& _musicPlayer;
};

}  // namespace Tilvane
