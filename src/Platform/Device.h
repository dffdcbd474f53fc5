#pragma once

#include <string>

namespace Velmora {

// What the game asks the device that it runs on. This one is a desktop; a phone's own derives from it.
class Device {
 public:
  virtual ~Device() = default;

  // The language that its owner reads, as "de"; empty when it doesn't say.
  virtual std::string Language() const;
};

}  // namespace Velmora
