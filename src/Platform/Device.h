#pragma once

#include <string>

#include "Platform/NetworkReachability.h"

namespace Velmora {

// Information about the device. This class serves desktops; a phone build overrides it.
class Device {
 public:
  virtual ~Device() = default;

  // The system language, such as "de"; empty when unknown. Chinese is given with its script: "zh-Hans" or
  // "zh-Hant".
  virtual std::string Language() const;

  // Its name as the backend and support know it: "German", or "Unknown".
  std::string LanguageName() const;

  // For support: "Linux 6.1.0 x86_64" and the maker's name for the device.
  virtual std::string OperatingSystem() const;
  virtual std::string Model() const;

  // The kind of network that the device is connected to now.
  virtual NetworkReachability Reachability() const;
};

}  // namespace Velmora
