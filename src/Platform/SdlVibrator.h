#pragma once

#include <chrono>
#include <memory>

#include "Platform/Vibrator.h"

namespace Velmora {

// A phone's motor, or that of the first controller that has one. Looked for at the first use.
class SdlVibrator : public Vibrator {
 public:
  SdlVibrator();
  ~SdlVibrator() override;

  bool IsAvailable() const override;
  bool IsPlaying() const override { return Clock::now() < _end; }
  void Play(int pattern) override;

 private:
  using Clock = std::chrono::steady_clock;
  class Motor;

  Motor& TheMotor() const;

  mutable std::unique_ptr<Motor> _motor;
  Clock::time_point _end;
};

}  // namespace Velmora
