#pragma once

#include <string>

#include "Platform/NetworkReachability.h"

namespace Velmora {

// Information about the device. This class serves desktops; a phone build overrides it.
class Device {
 public:
  virtual ~Device() = default;

  // The system language, such as "de"; empty when unknown.
  virtual std::string Language() const;

  // The kind of network that the device is connected to now.
  virtual NetworkReachability Reachability() const;
};

}  // namespace Velmora
