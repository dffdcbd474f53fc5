#pragma once

namespace Velmora {

// The device's vibration motor. This one is for devices without.
class Vibrator {
 public:
  virtual ~Vibrator() = default;

  virtual bool IsAvailable() const { return false; }
  virtual bool IsPlaying() const { return false; }

  // Plays one of the system's touch patterns: from 0 (selection) to 8 (soft impact).
  virtual void Play(int pattern) {}
};

}  // namespace Velmora
