/*
 * Starts the music silently and raises its volume in a coroutine.
 */
#include "Features/Common/Audio/MusicPlayer.h"

namespace Tilvane {

void MusicPlayer::Play() {
  // Set before the music starts, so that the opening isn't heard at an earlier volume.
  _speaker.SetMusicVolume(0);
  _speaker.PlayMusic("sounds/Music1");
  _fade.Start(FadeIn());
}

Engine::Task<> MusicPlayer::FadeIn() {
  co_await _loop.GameTime().Delay(FadeDelay);
  co_await Engine::Animate(_loop, FadeTime, Engine::Eases::OutQuad,
                           [this](float part) { _speaker.SetMusicVolume(VolumeTarget * part); });
}

}  // namespace Tilvane
