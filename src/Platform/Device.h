#pragma once

#include <string>

namespace Velmora {

// Information about the device. This class serves desktops; a phone build overrides it.
class Device {
 public:
  virtual ~Device() = default;

  // The system language, such as "de"; empty when unknown.
  virtual std::string Language() const;
};

}  // namespace Velmora
