/*
 * Plays numbered patterns as SDL rumbles, each with one strength and one length. TheMotor creates
 * the Motor when IsAvailable or Play first needs it and keeps it, even if no device was found, so
 * a controller connected later isn't looked for. Play sets _end when a rumble has started, and
 * IsPlaying compares that with the clock.
 */
#include "Platform/SdlVibrator.h"

#include <SDL.h>
#include <array>

namespace Velmora {

namespace {

struct Pulse {
  float strength;
  int milliseconds;
};

// The position is the pattern number that Play takes, so the order must stay.
constexpr std::array<Pulse, 9> patterns{{{0.25f, 15},   // selection
                                         {0.6f, 120},   // success
                                         {0.6f, 180},   // warning
                                         {0.8f, 250},   // failure
                                         {0.35f, 25},   // light impact
                                         {0.6f, 35},    // medium impact
                                         {1, 50},       // heavy impact
                                         {0.9f, 20},    // rigid impact
                                         {0.3f, 60}}};  // soft impact

}  // namespace

class SdlVibrator::Motor {
 public:
  Motor() {
    SDL_InitSubSystem(SDL_INIT_HAPTIC);
    // Stops at the first device that opens and can rumble. One that opens but can't rumble is
    // closed again, and the next is tried.
    for (int device = 0; !_haptic && device < SDL_NumHaptics(); ++device) {
      _haptic.reset(SDL_HapticOpen(device));
      if (_haptic && SDL_HapticRumbleInit(_haptic.get()) != 0) _haptic.reset();
    }
  }
  Motor(const Motor&) = delete;
  Motor& operator=(const Motor&) = delete;
  ~Motor() {
    // The device must be closed before its subsystem quits; left to the member's own destructor,
    // it would be closed after.
    _haptic.reset();
    SDL_QuitSubSystem(SDL_INIT_HAPTIC);
  }

  bool IsFound() const { return _haptic != nullptr; }
  bool Play(const Pulse& pulse) {
    return _haptic && SDL_HapticRumblePlay(_haptic.get(), pulse.strength, pulse.milliseconds) == 0;
  }

 private:
  struct Close {
    void operator()(SDL_Haptic* haptic) const { SDL_HapticClose(haptic); }
  };
  std::unique_ptr<SDL_Haptic, Close> _haptic;
};

// Defined here, where Motor is complete, because the unique_ptr must be able to delete it.
SdlVibrator::SdlVibrator() = default;
SdlVibrator::~SdlVibrator() = default;

SdlVibrator::Motor& SdlVibrator::TheMotor() const {
  if (!_motor) _motor = std::make_unique<Motor>();
  return *_motor;
}

bool SdlVibrator::IsAvailable() const { return TheMotor().IsFound(); }

void SdlVibrator::Play(int pattern) {
  if (pattern < 0 || pattern >= std::ssize(patterns)) return;
  const Pulse& pulse = patterns[pattern];
  if (TheMotor().Play(pulse)) _end = Clock::now() + std::chrono::milliseconds(pulse.milliseconds);
}

}  // namespace Velmora
