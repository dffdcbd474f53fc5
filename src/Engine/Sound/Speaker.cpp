/*
 * Connects sound addresses to the mixer and the mixer to the SDL audio device. The device is
 * opened on a worker and then calls Mixer::Fill from SDL's audio thread, while the speaker passes
 * sounds and volumes to the same mixer. Sounds are loaded at first use and kept, and music is
 * streamed.
 */
#include "Engine/Sound/Speaker.h"

#include <SDL.h>

#include "Engine/Core/Console.h"

namespace Engine {

namespace {

// The SDL audio device, fed by the mixer.
class Device {
 public:
  explicit Device(std::shared_ptr<Mixer> mixer) : _mixer(std::move(mixer)) {
    SDL_InitSubSystem(SDL_INIT_AUDIO);
    // Opening a missing device would print system errors to the terminal.
    if (SDL_GetNumAudioDevices(0) <= 0) return;
    SDL_AudioSpec form{};
    form.freq = SampleRate;
    form.format = AUDIO_F32SYS;
    form.channels = 2;
    form.samples = 1024;  // 21 ms
    // SDL gets a bare pointer. The device's own share in the mixer keeps it alive until the
    // destructor has closed the device and the callbacks have ended.
    form.userdata = _mixer.get();
    form.callback = [](void* source, Uint8* out, int size) {
      static_cast<Mixer*>(source)->Fill(
          {reinterpret_cast<float*>(out), static_cast<std::size_t>(size) / sizeof(float)});
    };
    _id = SDL_OpenAudioDevice(nullptr, 0, &form, nullptr, 0);
    // SDL opens a device paused, so without this the callback would never run.
    if (IsOpen()) SDL_PauseAudioDevice(_id, 0);
  }
  Device(const Device&) = delete;
  Device& operator=(const Device&) = delete;
  ~Device() {
    if (IsOpen()) SDL_CloseAudioDevice(_id);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  bool IsOpen() const { return _id != 0; }

 private:
  std::shared_ptr<Mixer> _mixer;
  SDL_AudioDeviceID _id = 0;
};

}  // namespace

Task<> Speaker::OpenDevice() {
  // The worker gets its own share of the mixer and doesn't touch the speaker.
  auto device = co_await _loop.OnWorker([mixer = _mixer] {
    auto opened = std::make_shared<Device>(mixer);
    SDL_TLSCleanup();  // frees SDL's thread-local storage, which it can't do for threads it didn't start
    return opened;
  });
  // A device that didn't open is dropped here, so IsOpen stays false and Play does nothing.
  if (device->IsOpen()) _device = std::move(device);
}

const std::shared_ptr<const Samples>& Speaker::Find(const std::string& address) {
  auto& sound = _sounds[address];
  if (!sound) {
    // A missing sound is kept as an empty one, so its error is written once and the file isn't
    // tried again.
    sound = std::make_shared<Samples>(ReadWav(_catalog.PathOf(address)));
    if (sound->empty()) Console::Write(ConsoleLevel::Error, "There is no sound \"" + address + "\".");
  }
  return sound;
}

void Speaker::Play(const std::string& address, float volume) {
  if (_device) _mixer->Play(Find(address), volume);
}

double Speaker::LengthOf(const std::string& address) {
  // Each moment has a left and a right sample: 96000 samples last one second.
  return static_cast<double>(Find(address)->size()) / (2 * SampleRate);
}

void Speaker::PlayMusic(const std::string& address) {
  SampleStream music = OpenLoop(_catalog.PathOf(address));
  if (!music) Console::Write(ConsoleLevel::Error, "There is no music \"" + address + "\".");
  // An empty stream is set too, so an unknown address still ends the previous music.
  _mixer->SetMusic(std::move(music));
  _isMusicPlaying = true;
}

}  // namespace Engine
