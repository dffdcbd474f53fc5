#pragma once

#include <string>

namespace Velmora {

// A clock that the user cannot set.
class IUptimeProvider {
 public:
  virtual ~IUptimeProvider() = default;

  // Seconds since the device was started, including the time that it slept.
  virtual double GetTime() const = 0;

  // Differs after every restart of the device. Empty when the system doesn't tell.
  virtual std::string GetBootId() const = 0;
};

// Reads the kernel clock behind Android's SystemClock.elapsedRealtime, so it serves Linux desktops too.
class AndroidUptimeProvider : public IUptimeProvider {
 public:
  double GetTime() const override;
  std::string GetBootId() const override;
};

}  // namespace Velmora
