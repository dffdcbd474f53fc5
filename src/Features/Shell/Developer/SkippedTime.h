#pragma once

#include "Platform/UptimeProvider.h"

namespace Tilvane {

// How far the console has moved the date in this run.
struct SkippedTime {
  SkippedTime() = default;  // not an aggregate, which the container would fill with services

  double seconds = 0;
};

// A server's time is known from when it was asked and the uptime since, so it follows the console's date.
class SkippingUptime : public Velmora::AndroidUptimeProvider {
 public:
  explicit SkippingUptime(const SkippedTime& skipped) : _skipped(skipped) {}
  double GetTime() const override { return AndroidUptimeProvider::GetTime() + _skipped.seconds; }

 private:
  const SkippedTime& _skipped;
};

}  // namespace Tilvane
