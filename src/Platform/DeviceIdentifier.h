#pragma once

#include <string>

namespace Engine {
class Preferences;
}

namespace Velmora {

// What the backend knows this device by. Whoever has it can log in as the player, so it is never logged. A
// desktop's is random, made once and kept in the preferences; a phone's class derives from this one.
class DeviceIdentifier {
 public:
  explicit DeviceIdentifier(Engine::Preferences& preferences) : _preferences(preferences) {}
  virtual ~DeviceIdentifier() = default;

  virtual std::string Get();

 private:
  Engine::Preferences& _preferences;
};

}  // namespace Velmora
