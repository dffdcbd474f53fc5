#pragma once

namespace Velmora {

// Makes the device tremble under the finger. This one never does; a phone's derives from it.
class Vibrator {
 public:
  virtual ~Vibrator() = default;

  virtual bool IsPlaying() const { return false; }

  // In one of the patterns that the system has for touches: 0 for a selection, up to 8 for a soft bump.
  virtual void Play(int pattern) {}
};

}  // namespace Velmora
